#include <cstdlib>

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Preview.h"
#include "play/BetProxyController.h"
#include "play/panel/BetView.h"
#include "services/popups/IPopupManager.h"
#include "shell/ShellPreviews.h"
#include "shell/pages/IPageNavigator.h"
#include "slots/game/SlotGame.h"
#include "slots/instant/InstantGame.h"
#include "slots/kit/prizes/IPickGameImplementing.h"
#include "slots/kit/round/SlotDebugOptions.h"

namespace slots {
namespace {

// Plays one answer of a game's folder, whatever is asked.
class RecordedPlay : public IBetProxy, public Owner {
 public:
  explicit RecordedPlay(Json answer) : answer(std::move(answer)) {}
  void PlayGame(Decimal, const Json&, bool, int) override {
    World::Current().Later(WhileAlive(this, [this] { PlayAnswered.Raise(answer); }));
  }
  void RecoverGame() override {}
  void FinishGame(bool, std::function<void(bool)> callback) override {
    World::Current().Later(WhileAlive(this, [this, callback] {
      callback(true);
      FinishAnswered.Raise(Default<FinishGameResponse>());
    }));
  }

 private:
  Json answer;
};

// A game that stands alone on the screen, without lobby and casino: "Brellow", and "Brellow/line-win" plays an answer
// of its folder. "Zarvel/fast/five" is a fast game; "Parvessin/play/three" begins with what the player does before.
// With a casino (MARQUELL_SERVER) "Brellow" is opened as from the lobby, and --tap Spin plays a round.
class SlotOnShow : public Component, public SlotDebugOptions, public IProxyOverride {
 public:
  void OnStart() override { CoShow(); }
  GameName GetGameName() const override { return name; }
  std::shared_ptr<IBetProxy> GetProxy(GameName) override {
    return std::make_shared<RecordedPlay>(PreparedAnswer(folder, answer).value_or(Json()));
  }

  GameName name = GameName::Undefined;
  std::string folder, answer;

 private:
  Routine CoShow() {
    IPickGameImplementing::IsUnattended = true;
    auto* game = Host()->GetBelow<BetGame>();
    auto* panel = Host()->GetBelow<BetView>();
    auto* instant = dynamic_cast<InstantGame*>(game);
    if (!game || !panel) co_return;
    bool isFast = answer.starts_with("fast/"), isPlayed = instant || answer.starts_with("play/");
    if (isFast || answer.starts_with("play/")) answer = answer.substr(5);
    if (isPlayed && !answer.empty()) Need<BetProxyController>()->RegisterBetProxy(this);
    const Json prepared = answer.empty() ? Json() : PreparedAnswer(folder, answer).value_or(Json());
    Bet bet = Default<Bet>();
    bet.amount = ReadValue<Decimal>((prepared.IsArray() ? prepared[0] : prepared)["betAmount"]);
    if (bet.amount <= 0) bet.amount = 1;
    const Json pays = ReadDataFile("games/" + GameOf(name).id + "/game.json").value_or(Json());
    bet.coeffs = pays.Has("coeffs") ? pays["coeffs"] : pays["pays"];
    panel->Init(bet.amount, {bet}, true);
    panel->UpdateBetShow(true);
    game->WinChanged.Subscribe(
        panel, [panel](Decimal win, float delay, bool immediate) { panel->UpdateWin(win, delay, immediate); });
    game->ForceStopConditionChanged.Subscribe(panel, [panel](bool can) { panel->LetStop(can); });
    panel->StopGame.Subscribe(game, [panel, game] {
      panel->LetStop(false);
      game->Stop();
    });
    game->RoundShown.Subscribe(panel, [panel](const BetGame::Finished& end) {
      panel->SetFinalView(end.isWin, end.matches, end.maxMatches, true);
    });
    game->Init(name, [panel = Ref(panel)](bool on) { panel->LetPlay(on); }, nullptr);
    co_await Seconds(0.1);  // by then the reels are as tall as an upright phone lets them be
    if (answer.empty()) co_return;
    if (!isPlayed) co_return PlayAnswer(answer);
    game->UseFastAnimation(isFast);
    if (instant) instant->Choose(prepared);
    co_await Seconds(1);
    game->Play(bet.amount);
  }
};

// The client's panel lies above every game.
void CoverTop() {
  Object* screen = Object::New("TopPanel", nullptr);
  screen->Add<Canvas>();
  Object* bar = Object::New("Bar", screen);
  RectTransform rect = bar->Rect();
  rect.anchorMin = {0, 1};
  rect.anchorMax = {1, 1};
  rect.pivot = {0.5f, 1};
  rect.position = {0, 0};
  rect.size = {0, 80};
  bar->SetRect(rect);
  bar->Add<Image>()->SetColor(Color::Parse("#1A0B33"));
}

// Or something stands before it that the player answers first.
bool IsOpen(PageId page) {
  auto* navigator = FindController<IPageNavigator>();
  auto* popups = FindController<IPopupManager>();
  if (navigator && popups && navigator->CurrentPageId() == page && popups->CurrentPopup()) return true;
  auto* panel = World::Current().Find<BetView>();
  Object* spin = panel ? panel->Host()->Child("Plate/Spin/Play") : nullptr;
  return spin && spin->Need<Button>()->IsInteractable();
}

// "Ossavel" and "TovarrinReskin1" are other dresses of a game.
const Game& GameBehind(const std::string& dress) {
  std::string id = Lower(dress);
  using Suits = std::function<bool(const Game&)>;
  for (const Suits& suits : {Suits([&](const Game& one) { return one.server == id; }),
                             Suits([&](const Game& one) { return one.root == dress; }),
                             Suits([&](const Game& one) { return id.starts_with(one.server); })})
    if (auto found = std::ranges::find_if(Games(), suits); found != Games().end()) return *found;
  return GameOf("");
}

// What a player sees of a game: Cindrel's tile opens it as Ossavel.
std::string RootBehind(const Game& known, const std::string& id, const std::string& own) {
  std::string root = "games/" + Lower(known.root) + "/" + known.root;
  return known.server == id && Template::Exists(root) ? root : own;
}

bool Open(const std::string& place) {
  std::string game = place.substr(0, place.find('/')), id = Lower(game);
  std::string root = "games/" + id + "/" + game;
  if (!Template::Exists(root)) return false;
  const Game& known = GameBehind(game);
  if (known && game == place && std::getenv("MARQUELL_SERVER")) {
    bool opens = InMainScene([page = known.page] { OpenPage(page); });
    Preview::OpensWhen([page = known.page] { return IsOpen(page); });
    return opens;
  }
  Object* screen = Object::New(game, nullptr);
  screen->Add<Canvas>();
  screen->Add<BetProxyController>();
  auto* show = screen->Add<SlotOnShow>();
  show->folder = id;
  show->name = known.number;
  if (game.size() < place.size()) show->answer = place.substr(game.size() + 1);
  Template(RootBehind(known, id, root)).Build(screen);
  CoverTop();
  return true;
}

const Preview::Known games("games", Open);

}  // namespace
}  // namespace slots
