import { vi } from 'vitest';

// `vi.waitFor` gives up after a second and has no setting for it: too soon for a machine that runs many tests at once.
const { waitFor } = vi;
vi.waitFor = (check, options) => waitFor(check, options ?? { timeout: 10_000 });
