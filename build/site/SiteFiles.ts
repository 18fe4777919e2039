/** The served files by their path, without a leading slash. */
export type SiteFiles = Map<string, string | Buffer>;
