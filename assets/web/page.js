// Runs in each web page before its own scripts, which must not meet any name of ours.
{
  // The list of a <select> would open in a window of its own, which isn't in our pictures; this one is part of the page.
  const style = new CSSStyleSheet();
  style.replaceSync("select, ::picker(select) { appearance: base-select }");
  document.adoptedStyleSheets.push(style);

  // There is one window: what asks for another opens in it.
  for (const kind of ["click", "submit"])
    addEventListener(kind, event => event.target.closest?.("[target=_blank]")?.setAttribute("target", "_self"), true);
}
