// The client tells who asks as query values, and hears "close" when the player is done. The casino answers.
const asked = new URLSearchParams(location.search);
const words = {
  en: {title: "Support", close: "Close", hint: "Your question", send: "Send", hello: "Hello! How can we help you?", nobody: "Nobody can answer right now. Please try again later, or call us: the numbers are in the menu.", closed: "You can close this page."},
  ru: {title: "Поддержка", close: "Закрыть", hint: "Ваш вопрос", send: "Отправить", hello: "Здравствуйте! Чем мы можем помочь?", nobody: "Сейчас никто не может ответить. Попробуйте позже или позвоните нам: номера есть в меню.", closed: "Эту страницу можно закрыть."},
}[asked.get("language") === "ru" ? "ru" : "en"];
const one = (name) => document.querySelector(name);
document.title = one("h1").textContent = words.title;
one("#close").textContent = words.close;
one("#close").hidden = !!window.app;  // the client has a button of its own above the page
one("input").placeholder = words.hint;
one("form button").textContent = words.send;

function add(text, own) {
  const said = Object.assign(document.createElement("p"), {textContent: text, className: own ? "own" : ""});
  one("main").append(said);
  said.scrollIntoView();
}
add(words.hello);

one("form").onsubmit = async (event) => {
  event.preventDefault();
  const question = one("input").value.trim();
  if (!question) return;
  one("input").value = "";
  add(question, true);
  const query = new URLSearchParams({question, language: asked.get("language"), userName: asked.get("userName")});
  try {
    const answer = await fetch(`${asked.get("casino")}/support/answer?${query}`);
    if (!answer.ok) throw answer.status;
    add(await answer.text());
  } catch {
    add(words.nobody);
  }
};

const say = (what) => window.app ? app(what) : navigator.sendBeacon("say?" + what);  // inside the client, or in a browser
one("#close").onclick = () => {
  say("close");
  one("form").remove();
  one("main").replaceChildren();
  add(words.closed);
};
addEventListener("pagehide", () => say("close"));
