/*
 * Lets a tester decide what the open game's next play brings. An answer, picked by its file's name
 * or typed as JSON, is posted to the casino, and what should follow, closing the panel or
 * spinning, runs only after the casino has accepted it. A spin can also carry a bet and an input
 * of the tester's own. The steps look up the open page anew, since the reply comes later and the
 * game may have been left by then.
 */
#include "features/developer/GameDebugOptions.h"

#include "api/NetworkManager.h"
#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "engine/data/Assets.h"
#include "engine/net/Http.h"
#include "features/developer/DebugPanel.h"
#include "play/page/GamePage.h"
#include "play/panel/BetView.h"
#include "shell/pages/PageNavigator.h"
#include "slots/game/SlotGame.h"
#include "slots/view/SlotView.h"

namespace features::developer {
namespace {

const Component::Known<GameDebugOptions> known;

// Another dress of a game is dealt from that one's folder.
std::vector<std::string> PreparedAnswers(const std::string& game) {
  // With reskinOf in its game.json a game uses that other game's folder. Without the entry, or
  // without the file, it uses its own.
  auto data = ReadDataFile("games/" + game + "/game.json");
  std::string folder = "games/" + (data ? (*data)["reskinOf"].Text(game) : game) + "/answers/", ending = ".json";
  std::vector<std::string> names = ListAssets(folder, ending);
  // Cuts off folder and ending: of the 24 characters in games/x/answers/big.json the first 16 and
  // last 5 go, and "big" stays.
  for (std::string& name : names) name = name.substr(folder.size(), name.size() - folder.size() - ending.size());
  return names;
}

}  // namespace

play::GamePage* OpenGame() {
  auto* navigator = GetController<shell::PageNavigator>();
  auto* page = navigator ? dynamic_cast<play::GamePage*>(navigator->CurrentPage()) : nullptr;
  // A page without a game counts as none, so callers that get a page may use its game without
  // checking for null.
  return page && page->Play().Game() ? page : nullptr;
}

void GameDebugOptions::Offer(DebugList& list) {
  play::GamePage* page = OpenGame();
  if (!page) return;
  list.Begin(NameOf(page->Name()) + ": next play");
  for (const std::string& name : PreparedAnswers(GameOf(page->Name()).id))
    list.Button(name, [this, name] { PlayNext(name); });
  list.Begin("Custom Bet");
  list.Field("Bet Output", customSpinOutput);
  list.Number(
      "Bet Size", [this] { return static_cast<float>(customBet.ToDouble()); },
      [this](float bet) { customBet = Decimal(bet); });
  list.Field("Bet Input", customSpinInput);
  list.Button("Spin", [this] { PlayCustomSpin(); });
}

void GameDebugOptions::PlayNext(const std::string& answer) {
  Prepare(answer, [this] { Need<DebugPanel>()->Close(); });
}

// An answer as the game's answer files hold it, or only its "output".
void GameDebugOptions::PlayCustomSpin() {
  // The field's first text, null, passes as JSON; Spin then leaves the reels' input alone.
  if (!Json::Parse(customSpinInput)) return Say("Bet Input is no JSON");
  // No output means that nothing is prepared: the spin starts at once.
  if (customSpinOutput.empty()) return Spin();
  auto written = Json::Parse(customSpinOutput);
  if (!written || !written->IsObject()) return Say("Bet Output is no JSON object");
  // A bare output is wrapped into a whole answer. {"cumul_win": "5.00"} gets a playPrize of 5.00
  // and moves under output; without cumul_win the prize is 0.00.
  if (!written->Has("output"))
    written = Json::Object({{"playPrize", (*written)["cumul_win"].Text("0.00")}, {"output", *written}});
  Prepare(*written, [this] { Spin(); });
}

void GameDebugOptions::Prepare(const Json& answer, std::function<void()> done) {
  auto* network = GetController<NetworkManager>();
  play::GamePage* page = OpenGame();
  if (!network || !page) return;
  Json body = Json::Object({{"game", GameOf(page->Name()).server}, {"answer", answer}});
  Http::Shared().Send(
      {.method = "POST",
       .url = network->hosts.Url() + "/casino/next",
       .headers = {{"Content-Type", "application/json"}},
       .body = body.Write()},
      WhileAlive(this, [this, done](const HttpAnswer& said) {
        // If the casino refuses, done is dropped, so no spin follows without its answer. The
        // message shows the status, or the error's text where the status is 0.
        if (said.IsSuccess()) return done();
        Say("This casino deals no prepared answers: " + (said.status ? std::to_string(said.status) : said.error));
      }));
}

void GameDebugOptions::Spin() {
  play::GamePage* page = OpenGame();
  auto* game = page ? dynamic_cast<play::BetGame*>(page->Play().Game()) : nullptr;
  auto* panel = page ? dynamic_cast<play::BetView*>(page->Play().Panel()) : nullptr;
  if (!game || !panel) return;
  if (game->IsBusy()) return Say("A play is under way");
  Need<DebugPanel>()->Close();
  Json input = Json::Parse(customSpinInput).value_or(Json());
  auto* view = game->GetBelow<slots::SlotView>();
  slots::SlotDataStorage* storage = view && !input.IsNull() ? view->DataStorage() : nullptr;
  // The present input must be read before the tester's overwrites it, or there would be nothing to
  // put back.
  Json before = storage ? storage->Input() : Json();
  if (storage) storage->RestoreInput(input);
  page->OnPlayGame(customBet > 0 ? customBet : panel->Bet());
  // Put back as soon as OnPlayGame returns, so that later plays don't start from the tester's
  // input.
  if (storage) storage->RestoreInput(before);
}

void GameDebugOptions::Say(const std::string& text) const { Need<DebugPanel>()->Say(text); }

}  // namespace features::developer
