// The client hands over who is asking as query values, and hears "close" when the player is done.
const player = document.getElementById("player");
for (const [name, value] of new URLSearchParams(location.search)) {
  if (!value || name === "token") continue;
  player.append(Object.assign(document.createElement("dt"), {textContent: name}));
  player.append(Object.assign(document.createElement("dd"), {textContent: value}));
}
const say = (what) => window.app ? app(what) : navigator.sendBeacon("say?" + what);  // inside the client, or in a browser
document.getElementById("close").onclick = () => {
  say("close");
  player.replaceChildren();
  document.querySelector("p").textContent = "You can close this page.";
};
addEventListener("pagehide", () => say("close"));
