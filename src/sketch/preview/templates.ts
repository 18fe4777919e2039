type Templates = Map<string, Element>;

const htmlTemplates: Templates = new Map();
const svgTemplates: Templates = new Map();

/** Keeps a template under its id, which it loses; the first of an id stays. */
function keep(templates: Templates, template: Element): void {
  const { id } = template;
  if (id && !templates.has(id)) templates.set(id, template);
  template.id = '';
}

/** Takes all children out. */
function takeChildren(container: Element): Element[] {
  const children = [...container.children];
  container.replaceChildren();
  return children;
}

/** Takes the templates of a game's page out of it, as the client does. */
export function initTemplateHTML(): void {
  const container = document.getElementById('vm_game_html_temlates');
  for (const template of container ? takeChildren(container) : []) {
    console.log(template.id);
    if (template.id === 'vmid_game_svg_temlates') {
      console.log('ok');
      for (const child of takeChildren(template)) keep(svgTemplates, child);
      template.id = '';
    } else {
      keep(htmlTemplates, template);
    }
  }
}

/** The script of the pages names the templates of all games: one that a page lacks leaves its places empty. */
function insert(templates: Templates, id: string, targets: Element[]): void {
  const template = templates.get(id);
  if (template) for (const target of targets) target.append(template.cloneNode(true));
}

/** Appends a copy of an HTML template to every element of a class. */
export function insertTemplateHTML(id: string, className: string): void {
  insert(htmlTemplates, id, [...document.getElementsByClassName(className)]);
}

/** The same with an SVG template and the SVG elements of the class. */
export function insertTemplateSVG(id: string, className: string): void {
  const targets = [...document.getElementsByClassName(className)];
  insert(
    svgTemplates,
    id,
    targets.filter((target) => target instanceof SVGElement),
  );
}
