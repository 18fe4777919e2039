// The functions that the pages of the folder "sketch" call, to show drawings and templates without the client.
export { loadCSS } from './preview/loadCSS';
export { loadSVG, loadSVGList } from './preview/loadSVG';
export { printSVG } from './preview/printSVG';
export { settings } from './preview/settings';
export { initTemplateHTML, insertTemplateHTML, insertTemplateSVG } from './preview/templates';
