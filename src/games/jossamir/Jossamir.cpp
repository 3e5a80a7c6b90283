// Jossamir, an attic full of cats in four colours. A round window of coloured glass rolls by on a sixth reel; if any of
// it stops there, it slides into place and turns, and the moon lights whatever has the colour of its uppermost pane.
// That becomes wild, or gives free spins. Three fireflies begin respins: they fill a lantern, and the window makes
// those of its colour dearer.
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Decimal.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/ui/Pointer.h"
#include "play/panel/BetView.h"
#include "play/rules/RulesPages.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/config/AnimationConfigSetter.h"
#include "slots/kit/cells/CellStep.h"
#include "slots/kit/cells/Flight.h"
#include "slots/kit/prizes/Meter.h"
#include "slots/kit/respins/HoldAndWin.h"
#include "slots/kit/round/Saying.h"
#include "slots/view/SlotGameSecretsAnalytic.h"

namespace games::jossamir {
using namespace slots;
namespace {

constexpr int width = 5, cells = 15, sentWidth = 6;  // the casino counts the sixth reel in every row
constexpr int wild = 0, firefly = 9, dust = 11, window = 12, coloured = 13;  // from here on fireflies, by their colours
constexpr int none = -1, maxRespinsCount = 3;
constexpr std::array panes{1, 3, 0, 2};  // clockwise, by the casino's numbers: red, purple, blue, green
constexpr std::array colourNames{"Blue", "Red", "Green", "Purple"};
constexpr std::array lights{"#4CB8FF", "#FF5C7A", "#4FE6A4", "#B46BFF"};
using enum SlotWinLineAnimationType;
using Texts = std::vector<std::string>;

int ColourOf(int symbol) {
  return symbol > wild && symbol < firefly ? panes[static_cast<size_t>(symbol - 1) % panes.size()] : none;
}

int ReadColour(const std::string& sent) {
  std::string text = Trim(sent);
  return text.size() == 1 && text[0] >= '0' && text[0] <= '3' ? text[0] - '0' : none;
}

// ---- the result

template <class T> std::vector<T> WithoutWindow(const std::vector<T>& sent) {
  std::vector<T> own;
  for (size_t i = 0; i < sent.size(); ++i)
    if (i % sentWidth != width) own.push_back(sent[i]);
  return own;
}

std::vector<int> CellsOf(const std::vector<int>& sent) {
  std::vector<int> own;
  for (int place : sent)
    if (place >= 0 && place % sentWidth != width && place - place / sentWidth < cells)
      own.push_back(place - place / sentWidth);
  return own;
}

// The window is three cells tall, and may stop half way: so many cells above its place.
std::optional<int> PlaceIn(const std::vector<int>& column) {
  auto seen = static_cast<int>(std::ranges::count(column, window));
  if (seen == 0) return {};
  return (column.front() == window ? 1 : -1) * std::max(0, 3 - seen);
}

struct JossamirWheelData {
  std::string WheelName = field("wheel_type"), WheelWin = field("value");
  int ColorGroup = none;
  std::vector<int> ActiveSymbols;
  JossamirWheelData() {
    std::string group = field("color_group");
    std::vector<int> active = field("active_symbols");
    ColorGroup = ReadColour(group);
    ActiveSymbols = CellsOf(active);
  }
};

struct JossamirRespinData {
  std::string Type = field("type");  // "Initial", "Final", else a respin
  int RespinsLeft = field("respins_left");
  std::vector<int> NewPrizesPos, Colours;
  Texts Windowmisc, WindowmiscAfter, FilledWindowmisc;
  std::optional<JossamirWheelData> Wheel = maybe("wheel");
  std::optional<int> WindowPlace;
  bool Filled = field("filled");
  Decimal FilledMult = field("filled_mult", 1.0);
  JossamirRespinData() {
    std::vector<int> fresh = field("new_prize_poses"), column = field("window_wheel");
    Texts misc = field("windowmisc"), after = field("windowmisc_aft"), colours = field("color_windowmisc"),
          filled = field("filled_windowmisc");
    NewPrizesPos = CellsOf(fresh);
    for (const std::string& one : WithoutWindow(colours)) Colours.push_back(ReadColour(one));
    WindowmiscAfter = WithoutWindow(after), FilledWindowmisc = WithoutWindow(filled);
    Windowmisc = misc.empty() ? WindowmiscAfter : WithoutWindow(misc);
    if (Wheel) WindowPlace = PlaceIn(column);
  }
  bool IsRespin() const { return Type != "Initial" && Type != "Final"; }
};

struct PlayJossamirOutputParam : LineOutput {
  std::optional<JossamirWheelData> Wheel = maybe("wheel");
  std::optional<int> WindowPlace;
  std::vector<JossamirRespinData> Respins = field("respin_data");

  PlayJossamirOutputParam() {
    std::vector<int> column;
    for (size_t i = width; i < Window.size(); i += sentWidth) column.push_back(Window[i]);
    WindowPlace = PlaceIn(column);
    Window = WithoutWindow(Window);
    WindowMisc = WithoutWindow(WindowMisc);
    BaseBet = 0;  // nothing is bought here: wins are judged by what the player bet
    if (!AwardsFreeSpins()) Special.reset();
    Last = Window;
    if (MakesWild())
      for (int cell : Wheel->ActiveSymbols)
        if (static_cast<size_t>(cell) < Last.size()) Last[cell] = wild;
  }
  bool MakesWild() const { return Wheel && Wheel->WheelName == "Wild"; }
  bool BeginsSpins() const { return AwardsFreeSpins() && FsLeft > 0; }
  bool GivesSpins() const { return Wheel && Wheel->WheelName == "FG" && BeginsSpins(); }
};
using Result = PlayJossamirOutputParam;

// ---- what rolls by on the sixth reel

// The round window itself. The moon stands above it, and shines through each pane that comes by.
class JossamirMiniWheel : public Component {
 public:
  using Shine = std::function<void(int colour)>;

  Routine CoTurn(int colour, Shine call) {
    Settle();
    shine = std::move(call);
    float pane = static_cast<float>(std::ranges::find(panes, colour) - panes.begin());
    float from = disc->Rect().rotation, to = step * (pane + Random::Shared().Range(-0.4f, 0.4f));
    to -= 360 * (std::ceil((to - from) / 360) + static_cast<float>(spinCount));
    lastClick = std::floor(from / clickStep);
    co_await Seconds(delayBeforeSpin);
    Curve ease = Random::Shared().Pick(spinCurves, Curve(Ease::OutCubic));
    RotateTo(disc, to, duration).SetEase(ease).OnStep([this] { Follow(); });
    co_await Seconds(duration);  // a tap may end it
    KillTweens(disc);
    disc->SetRotation(to);
    Follow();
    disc->SetRotation(std::fmod(to, 360.0f));
    shine = nullptr;
    View()->PlaySound("Wheel_Last");
  }
  void Rest() {
    StopRoutines();
    Settle();
  }

 private:
  LineSlotView* View() const { return GetInParents<LineSlotView>(); }
  void Settle() {
    KillTweens(disc);
    shine = nullptr;
    shown = none;
    Light(none);
  }
  void Follow() {
    float turned = disc->Rect().rotation;
    if (float now = std::floor(turned / clickStep); std::exchange(lastClick, now) != now) View()->PlaySound("Clicks");
    int pane = static_cast<int>(std::lround(turned / step)) % 4;
    if (pane < 0) pane += 4;
    if (std::exchange(shown, pane) == pane) return;
    int colour = panes[pane];
    Light(pane);
    View()->PlaySound(std::string("Color_") + colourNames[colour]);
    if (shine) shine(colour);
  }
  void Light(int pane) {
    for (size_t i = 0; i < additionalImages.size(); ++i) {
      Image* one = additionalImages[i];
      KillTweens(one);
      if (bool isLit = static_cast<int>(i) == pane; isLit || one->GetAlpha() > 0)
        FadeTo(one, isLit ? additiveAlphaValue : 0, 0.3f);
    }
  }

  static constexpr float step = 90, clickStep = 10;
  Ref<Object> disc = field("disc");
  std::vector<Ref<Image>> additionalImages = field("additionalImages");
  std::vector<Curve> spinCurves = field("spinCurves");  // one of them is drawn
  float duration = field("duration", 10.0f), delayBeforeSpin = field("delayBeforeSpin", 0.5f),
        additiveAlphaValue = field("additiveAlphaValue", 0.4f);
  int spinCount = field("spinCount", 2), shown = none;
  float lastClick = 0;
  Shine shine;
};

// With what it holds: above the glass stands what it brings, below it how much.
class JossamirSash : public Component {
 public:
  struct Kind {
    std::string picture = field("picture"), text = field("text");
    std::string lesson = field("lesson");  // what happens while it turns
  };
  void Show(const Kind& kind, const std::string& value) {
    picture->SetEnabled(!kind.picture.empty());
    if (!kind.picture.empty()) picture->SetPictureName(kind.picture);
    value.empty() ? text->SetTerm(kind.text) : text->SetText(value);
  }
  void Stand(float above, float cell, bool lies) {  // on an upright phone the reel lies above the others
    auto at = [&](float up) { return lies ? Vec2{-up * cell, 0} : Vec2{0, up * cell}; };
    Host()->SetPosition(at(above));
    frame->SetRotation(lies ? 90 : 0);
    picture->Host()->SetPosition(at(1));
    text->Host()->SetPosition(at(-1));
  }
  JossamirMiniWheel* Wheel() const { return miniWheel; }

 private:
  Ref<Object> frame = field("frame");
  Ref<Image> picture = field("picture");
  Ref<Text> text = field("text");
  Ref<JossamirMiniWheel> miniWheel = field("miniWheel");
};

struct Holding {
  std::string name, value = {};
};

// The sixth reel: it stops once all others stand, and the round waits for it.
class JossamirBonusController : public SpinFeature {
 public:
  void OnCreate() override {
    for (int i = 0; i < count; ++i) all.push_back({sash.Build<JossamirSash>(content), static_cast<float>(i) * most});
    landed = {0, {"Wild"}};
    glow->SetAlpha(0);
  }
  void OnStart() override {
    for (const One& one : all) Show(one, Draw());
    Show(all.front(), landed.brings);
    MoveTo(0);
  }
  void OnFrame() override {
    if (std::exchange(size, Host()->Size()) != Host()->Size()) MoveTo(at);
    if (turning.IsRunning() && beside->State() == ReelState::Stop)
      Land(landed.place, landed.brings, true);  // the play was refused
  }
  void OnSpin() override { Turn(View()->ReelsSpinner()); }
  bool OnHurry() override {
    if (LineOutputPtr result = View()->Output()) LandOn(Of<Result>(*result));
    return false;
  }
  Routine CoPlay(LineOutputPtr result) override {
    LandOn(Of<Result>(*result));
    while (landing.IsRunning()) co_await NextFrame();
  }
  void Stop() override {
    SpinFeature::Stop();
    KillTweens(this), KillTweens(glow);
    glow->SetAlpha(0);
    for (const One& one : all) one.sash->Wheel()->Rest();
    for (One& one : all)
      if (!Stands() && one.isSeen) one.place = at - 9;  // on its way when the game closed
    MoveTo(Stands() ? all[standing].place - static_cast<float>(*landed.place) : at);
  }

  void Turn(IReelsSpinner* with) {
    Stop();
    beside = with;
    turning = CoTurn();
    glow->SetAlpha(1);
  }
  void LandOn(const Result& result) {  // at once with the others when the player stops them
    Land(result.WindowPlace, {result.Wheel ? result.Wheel->WheelName : ""},
         View()->ReelsSpinner()->State() == ReelState::ForceStopping);
  }
  void Land(std::optional<int> place, Holding brings, bool isForced);
  Routine CoStand() {
    while (landing.IsRunning()) co_await NextFrame();
  }
  Routine CoNudge(Holding brings);  // into its place
  JossamirMiniWheel* Wheel() const { return all[standing].sash->Wheel(); }

 private:
  struct One {
    Ref<JossamirSash> sash;
    float place;  // in cells, upwards
    bool isSeen = false;
  };
  struct Landed {
    std::optional<int> place;
    Holding brings;
  };
  struct Game {  // what it reads of game.json
    std::map<std::string, JossamirSash::Kind> windows = field("windows");
    std::vector<std::string> passing = field("passing"), passingRespins = field("passingRespins");  // money in bets
  };
  bool Stands() const { return landed.place.has_value(); }
  Routine CoTurn();
  Routine CoLand(float to, float seconds);
  void MoveTo(float now);
  void Show(const One& one, const Holding& brings);
  Holding Draw() const;

  Asset<Game> game = field("game");
  Template sash = field("sash");
  Ref<Object> content = field("content");
  Ref<CanvasGroup> glow = field("glow");
  Ref<Saying> lesson = field("lesson");
  int count = field("count", 3);
  float least = field("least", 10.0f), most = field("most", 18.0f);  // cells from one window to the next
  float speed = field("speed", 17.0f), shiftDuration = field("shiftDuration", 0.7f),
        delayBeforeShift = field("delayBeforeShift", 0.5f), delayAfterAnimation = field("delayAfterAnimation", 0.6f);

  std::vector<One> all;
  size_t standing = 0;  // the one that landed last
  Landed landed;
  float at = 0;  // so many cells have gone by
  Vec2 size;
  Ref<IReelsSpinner> beside;
  Routine turning, landing;
};

Routine JossamirBonusController::CoTurn() {
  for (float time = 0;; time += Time().delta) {
    MoveTo(at + speed * std::min(1.0f, time / 0.35f) * Time().delta);
    co_await NextFrame();
  }
}

// Whatever leaves below comes in again from above, and brings something else.
void JossamirBonusController::MoveTo(float now) {
  at = now;
  Vec2 area = Host()->Size();
  bool lies = area.x > area.y;
  float last = std::ranges::max(all, {}, &One::place).place;
  for (One& one : all) {
    if (one.place - at < -3.2f) {
      one.place = last += Random::Shared().Range(least, most);
      Show(one, Draw());
    }
    float above = one.place - at;
    if (bool isSeen = std::abs(above) < 3; std::exchange(one.isSeen, isSeen) != isSeen && isSeen && above > 0)
      View()->PlaySound("Fly");
    one.sash->Host()->SetActive(one.isSeen);
    one.sash->Stand(above, (lies ? area.x : area.y) / 3, lies);
  }
}

// The chosen one comes in from above, behind whatever is still on its way out.
void JossamirBonusController::Land(std::optional<int> place, Holding brings, bool isForced) {
  if (!turning.IsRunning()) return;
  turning.Stop();
  float highest = -3, above = static_cast<float>(place.value_or(0));
  for (const One& one : all)
    if (one.place - at < 3) highest = std::max(highest, one.place - at);
  float way = std::max({4.0f, highest + 3, std::max(3.0f, highest + 3) - above});
  bool isFound = !place;
  for (size_t i = 0; i < all.size(); ++i) {
    if (all[i].place - at < 3) continue;
    bool isChosen = !std::exchange(isFound, true);
    all[i].place = at + way + (isChosen ? above : most + static_cast<float>(i) * most);
    if (isChosen) standing = i, Show(all[i], brings);
  }
  landed = {place, std::move(brings)};
  KillTweens(glow);
  FadeTo(glow, 0, isForced ? 0.5f : 1);
  landing = CoLand(at + way, 2.3f * way / speed * (isForced ? 0.7f : 1));
}

Routine JossamirBonusController::CoLand(float to, float seconds) {
  static const Curve stop(
      {{0, 0, 0, 2.3f}, {0.38f, 0.88f, 2.3f, 2.3f}, {0.55f, 1.035f, 0, 0}, {1, 1, 0, 0}});  // as the other reels
  TweenValue(this, at, to, seconds, [this](float now) { MoveTo(now); }).SetEase(stop);
  co_await Seconds(seconds * 0.38f);
  View()->PlaySound(Stands() ? "Bonus_Reel_Stop" : "Bonus_Reel_Stop_Empty");
  co_await Seconds(seconds * 0.62f);
  KillTweens(this);
  MoveTo(to);
}

// An answer may name a window and show none of it: that comes all the way.
Routine JossamirBonusController::CoNudge(Holding brings) {
  if (auto kind = game->windows.find(brings.name); kind != game->windows.end()) lesson->Say(kind->second.lesson);
  if (!Stands()) {
    standing = static_cast<size_t>(std::ranges::max_element(all, {}, &One::place) - all.begin());
    all[standing].place = at + 3;
    Show(all[standing], brings);
  }
  float to = all[standing].place, way = std::abs(to - at);
  landed = {0, std::move(brings)};
  if (way < 0.01f) co_return;
  co_await Seconds(delayBeforeShift);
  View()->PlaySound("Bonus_Reel_Nadge");
  TweenValue(this, at, to, shiftDuration * way, [this](float now) { MoveTo(now); }).SetEase(Ease::InOutSine);
  co_await Seconds(shiftDuration * way);
  KillTweens(this);
  MoveTo(to);
  co_await Seconds(delayAfterAnimation);
}

// "1.50" more, or "x3"; without a value it says what it brings.
void JossamirBonusController::Show(const One& one, const Holding& brings) {
  auto kind = game->windows.find(brings.name);
  std::string value = brings.value;
  if (auto amount = Decimal::Parse(value)) value = "+" + services::AmountText(*amount);
  one.sash->Show(kind == game->windows.end() ? Default<JossamirSash::Kind>() : kind->second, value);
}

Holding JossamirBonusController::Draw() const {
  bool isRespin = beside && beside.Get() != View()->ReelsSpinner();
  const std::vector<std::string>& some = isRespin ? game->passingRespins : game->passing;
  if (some.empty()) return {};
  std::string drawn = Random::Shared().Pick(some);
  size_t bar = std::min(drawn.find('|'), drawn.size());
  std::string name = drawn.substr(0, bar), value = bar < drawn.size() ? drawn.substr(bar + 1) : "";
  if (auto bets = Decimal::Parse(value)) value = (*bets * View()->PlayedBet()).Trimmed().Text();
  return {name, value};
}

// ---- the reels

struct JossamirRules : LineRules {
  bool Awaits(const LineOutput&, int, bool) const override { return false; }  // only the sixth reel is
};

class JossamirSlotView : public LineSlotView {
 public:
  void Init(SlotDataStorage* storage, GameName name) override {
    auto* remote = core::GetController<core::RemoteConfig>();
    Dress(remote && remote->IsRemoteValuesReceivedOrError() &&
          remote->GetBoolValue(core::RemoteConfigParam::JossamirPicABTest));
    LineSlotView::Init(storage, name);
  }
  void DestroyGame() override {
    LineSlotView::DestroyGame();
    Dress(false);
  }
  // It is night as soon as free spins are won, not only once they begin.
  void PlayBonusGame(const Param& output, std::function<void()> callback) override {
    const LineOutputPtr* result = output.Get<LineOutputPtr>();
    if (result && *result && Of<Result>(**result).BeginsSpins() && Of<Result>(**result).Respins.empty())
      background->ChangeBackground(true, true);
    LineSlotView::PlayBonusGame(output, std::move(callback));
  }

 protected:
  void OnScatterPopup() override {
    LineSlotView::OnScatterPopup();
    if (Of<Result>(*Output()).BeginsSpins()) background->ChangeBackground(true, true);
  }

 private:
  void Dress(bool isEvening);
  Ref<SlotBackgroundController> background = field("background");
};

// When the casino wants it the cats are dressed for the evening: on the reels, as they win, and in the rules.
void JossamirSlotView::Dress(bool isEvening) {
  constexpr std::string_view evening = "_dressed";
  bool isNew = false;
  for (SlotIcon& symbol : config->icons) {
    std::string wanted =
        symbol.Icon.substr(0, symbol.Icon.size() - (symbol.Icon.ends_with(evening) ? evening.size() : 0));
    if (isEvening && Picture::Exists(wanted + std::string(evening))) wanted += evening;
    isNew |= std::exchange(symbol.Icon, wanted) != wanted;
  }
  if (!isNew) return;
  if (auto* moves = Get<AnimationConfigSetter>()) moves->ClearAnimConfigList(), moves->OnCreate();
  auto* rules = Host()->GetBelow<play::RulesBetPagePresenter>(Inactive::Include);
  if (!rules || !rules->Model()) return;
  rules->InitPaytable.Raise();
  rules->BetChanged.Raise(rules->Model()->Bet());
}

// It rises from a cell, above what is written there: how much more that is worth.
void Rise(const Template& label, Object* sky, const std::string& text, Vec2 from) {
  Object* one = label.Build(sky);
  one->GetBelow<Text>()->SetText(text);
  Flights::Below(sky).Send(one, from + Vec2{0, 62}, from + Vec2{0, 100}, 1);
}

// ---- what the window does to the reels

class JossamirSpecialGame : public CellStep {
 public:
  JossamirSpecialGame() : CellStep(When::BeforeLines) {}

  Routine CoPlay(LineOutputPtr given) override {
    auto result = Of<Result>(given);
    if (!result->Wheel) co_return;
    JossamirWheelData wheel = *result->Wheel;
    if (!result->MakesWild() && !result->GivesSpins())
      co_return MQLogger::LogError("The window of Jossamir brings nothing by the name of " + wheel.WheelName), void();
    View()->HideTwins();
    co_await bonusController->CoNudge({wheel.WheelName});
    View()->Dim(true);
    lit.clear();
    if (wheel.ColorGroup != none)
      co_await bonusController->Wheel()->CoTurn(wheel.ColorGroup, [this](int colour) { OnSectorChange(colour); });
    wheel.ColorGroup = std::max(0, wheel.ColorGroup);  // what it has lit counts all the same
    if (result->MakesWild()) co_await CoAnimateToWild(wheel);
    else co_await CoCollectFreeSpins(wheel);
    bonusController->Wheel()->Rest();
    for (int cell : std::exchange(lit, {})) Light(cell, none);
    View()->ShowWindow(result->Last, View()->TextsOf(*result));
    View()->HideShadowAndTwins();
  }
  void Stop() override {
    CellStep::Stop();
    bonusController->Wheel()->Rest();
    lit.clear();
    GrowUp();
  }

 private:
  // Wilds and fireflies take every colour.
  void OnSectorChange(int colour) {
    std::set<int> next;
    for (int cell = 0; cell < cells; ++cell) {
      auto [reel, row] = View()->ReelAndRow(cell);
      const SlotIcon* symbol = reel ? reel->GetSymbolInfo(row) : nullptr;
      if (symbol && (ColourOf(symbol->Id) == colour || symbol->Id == wild || symbol->Id == firefly)) next.insert(cell);
    }
    for (int cell : lit)
      if (!next.contains(cell)) Light(cell, none);
    for (int cell : next) Light(cell, colour);
    lit = std::move(next);
  }
  void Light(int cell, int colour) {
    auto [reel, row] = View()->ReelAndRow(cell);
    if (!reel) return;
    if (colour == none) return reel->HideTwin(row, true), reel->HideMaskAndFrame(row);
    reel->ShowTwin(row);
    reel->ShowMaskAndFrame(row, Color::Parse(lights[colour]), 0);
  }

  Routine CoAnimateToWild(JossamirWheelData wheel) {
    for (int cell : wheel.ActiveSymbols) {
      auto [reel, row] = View()->ReelAndRow(cell);
      if (!reel) continue;
      reel->PlayBurst(row);
      icons.emplace_back(reel->GetTwinSymbol(row)->Host()->Child("Icon"));
      ScaleTo(icons.back(), 0.1f, 1).SetEase(Ease::InBack);
    }
    View()->PlaySound("Transform");
    co_await Seconds(1);
    for (int cell : wheel.ActiveSymbols) {
      auto [reel, row] = View()->ReelAndRow(cell);
      if (!reel) continue;
      reel->UpdateSymbolData(row, wild);
      Light(cell, wheel.ColorGroup);
    }
    for (Object* icon : icons) KillTweens(icon), icon->SetScale(0.1f), ScaleTo(icon, 1, 1).SetEase(Ease::OutBack);
    co_await Seconds(1.5);
    GrowUp();
  }
  void GrowUp() {
    for (Object* icon : std::exchange(icons, {})) KillTweens(icon), icon->SetScale(1);
  }

  // Two for each, half a second apart; the counter counts what has arrived.
  Routine CoCollectFreeSpins(JossamirWheelData wheel) {
    std::vector<Routine> flying;
    for (int cell : wheel.ActiveSymbols) {
      Show(cell, Short, true);
      Rise(rising, sky, "+2", PlaceOf(cell));
      flying.push_back(CoTrail(PlaceOf(cell), wheel.ColorGroup));
      co_await Seconds(0.5);
    }
    for (const Routine& one : flying) co_await one;
    co_await Seconds(1);
  }
  Routine CoTrail(Vec2 from, int colour) {
    View()->Sounds().PlayOver("Trail");
    Fly(trails.at(static_cast<size_t>(colour)), sky, from, fsCounter->Host()->WorldCenter(), trailDuration, 130, 0.7f);
    co_await Seconds(trailDuration);
    if (fsCounter->IsActive()) fsCounter->SetCounterValue(fsCounter->Value() + 2);
    else fsCounter->Activate(2);
    View()->PlaySound("Counter");
  }

  Ref<JossamirBonusController> bonusController = field("bonusController");
  Ref<play::SlotGameSpinCounter> fsCounter = field("fsCounter");
  Ref<Object> sky = field("sky");
  std::vector<Template> trails = field("trails");  // by their colours
  Template rising = field("rising");
  float trailDuration = field("trailDuration", 0.9f);
  std::set<int> lit;
  std::vector<Ref<Object>> icons;  // that shrink, and come back as wilds
};

// ---- respins

class JossamirRespinGame : public HoldAndWin {
 protected:
  RespinRound RoundOf(const LineOutput& output) const override;
  Routine CoWelcome() override {
    step = 0;
    co_await Seconds(view->Config()->GetWinTime(Short));
    co_await HoldAndWin::CoWelcome();
  }
  Routine CoBegin() override;
  Routine CoRespin(Respin respin) override;
  Routine CoLanded(Respin respin, std::vector<int> fresh) override;
  Routine CoChange(std::vector<PrizeChange> changes) override;
  Routine CoPay(std::vector<PrizePay> pays) override;
  Routine CoTotal() override;
  Color ColorOf(int cell) const override {
    return HasColour(cell) ? Color::Parse(lights[reels->SymbolOf(cell) - coloured]) : HoldAndWin::ColorOf(cell);
  }
  void OnClose() override;

 private:
  const Result& Now() const { return Of<Result>(*view->Output()); }
  const JossamirRespinData* Step() const;  // of those that turn
  bool HasColour(int cell) const { return reels->SymbolOf(cell) >= coloured; }
  void Collect(int cell);
  void Shine(int colour);  // none: on all
  Routine CoMultiplyAllValues();

  Ref<JossamirBonusController> bonusController = field("bonusController");
  Ref<Meter> fill = field("fill");
  Ref<TweenAnimation> fillMotion = field("fillMotion");
  Ref<CanvasGroup> night = field("night");
  Ref<Object> sky = field("sky");
  std::vector<Template> trails = field("trails");
  Template rising = field("rising");
  float trailDuration = field("trailDuration", 0.8f), startDelay = field("startDelay", 0.5f),
        delayBeforeFinalFx = field("delayBeforeFinalFx", 3.0f),
        delayBeforeUpdatePrize = field("delayBeforeUpdatePrize", 0.5f);
  float respinPause = field("respinPause", 1.0f);  // to look at what has come
  size_t step = 0;
};

RespinRound JossamirRespinGame::RoundOf(const LineOutput& output) const {
  const Result& result = Of<Result>(output);
  if (result.Respins.empty()) return {};
  Decimal bet = view->PlayedBet();
  auto valued = [&](const Texts& texts, int cell) {
    return static_cast<size_t>(cell) < texts.size() ? game->prizes.Read(texts[cell], bet) : "";
  };
  std::vector<int> board(cells, dust);
  auto written = [&](const Texts& texts) {
    PrizeWindow now{board, {}};
    for (int cell = 0; cell < cells; ++cell) now.prizes.push_back(valued(texts, cell));
    return now;
  };
  RespinRound round{.start = written({}), .left = maxRespinsCount};
  for (const JossamirRespinData& one : result.Respins) {
    Respin respin{.left = one.RespinsLeft};
    for (int cell = 0; cell < cells; ++cell)
      if (board[cell] == dust) respin.turning.push_back(cell);
    for (int cell : one.NewPrizesPos) {
      size_t place = static_cast<size_t>(cell);
      int colour = place < one.Colours.size() ? one.Colours[place] : none;
      if (board[place] == dust) board[place] = colour == none ? firefly : coloured + colour;
    }
    if (one.Type == "Initial") {
      round.start = written(one.Windowmisc);
      for (int& symbol : round.start.symbols)
        symbol = symbol == dust ? dust : firefly;  // as on the reels: it takes its colour then
    }
    if (!one.IsRespin()) continue;
    respin.landed = written(one.Windowmisc);
    for (int cell : one.Wheel ? one.Wheel->ActiveSymbols : std::vector<int>())
      if (std::string value = valued(one.WindowmiscAfter, cell); !value.empty() && board[cell] != dust)
        respin.changes.push_back({cell, value});
    round.respins.push_back(std::move(respin));
  }
  for (int reel = 0; reel < width; ++reel)
    for (int cell = reel; cell < cells; cell += width)
      if (Decimal worth = game->prizes.Worth(valued(result.Respins.back().Windowmisc, cell), bet); worth > 0)
        round.pays.push_back({cell, worth});
  return round;
}

const JossamirRespinData* JossamirRespinGame::Step() const {
  size_t left = step;
  for (const JossamirRespinData& one : Now().Respins)
    if (one.IsRespin() && left-- == 0) return &one;
  return nullptr;
}

// The fireflies take their colours, and fly to the lantern.
Routine JossamirRespinGame::CoBegin() {
  KillTweens(night);
  FadeTo(night, 1, 0.4f);
  fill->Empty();
  fill->Open(true);
  co_await Seconds(startDelay);
  std::vector<int> first = PrizeCells();
  auto start = std::ranges::find(Now().Respins, "Initial", &JossamirRespinData::Type);
  for (int cell : first)
    if (size_t at = static_cast<size_t>(cell);
        start != Now().Respins.end() && at < start->Colours.size() && start->Colours[at] != none)
      Change({cell, round.start.prizes[at], coloured + start->Colours[at]});
  co_await Seconds(0.6);
  for (int cell : first) Collect(cell);
  co_await Seconds(1.4);
}

void JossamirRespinGame::Collect(int cell) {
  view->Sounds().PlayOver("Trail");
  fill->CoCollect(trails.at(static_cast<size_t>(HasColour(cell) ? reels->SymbolOf(cell) - coloured : 0)), sky,
                  PlaceOf(cell), trailDuration, 110);
}

Routine JossamirRespinGame::CoRespin(Respin respin) {
  if (!respin.turning.empty()) {
    view->PlaySound("Counter");
    bonusController->Turn(reels);
    co_await HoldAndWin::CoRespin(std::move(respin));
    co_await Seconds(respinPause);
  }
  ++step;
}

Routine JossamirRespinGame::CoLanded(Respin respin, std::vector<int> fresh) {
  const JossamirRespinData* now = Step();
  bonusController->Land(now ? now->WindowPlace : std::nullopt,
                        now && now->Wheel ? Holding{now->Wheel->WheelName, now->Wheel->WheelWin} : Holding{}, false);
  for (int cell : fresh) Collect(cell);
  co_await HoldAndWin::CoLanded(std::move(respin), std::move(fresh));
  co_await bonusController->CoStand();
}

// Fireflies of the colour that the moon shines in are worth more.
Routine JossamirRespinGame::CoChange(std::vector<PrizeChange> changes) {
  if (changes.empty()) co_return;
  JossamirWheelData wheel = *Step()->Wheel;
  co_await bonusController->CoNudge({wheel.WheelName, wheel.WheelWin});
  if (wheel.ColorGroup != none)
    co_await bonusController->Wheel()->CoTurn(wheel.ColorGroup, [this](int colour) { Shine(colour); });
  auto amount = Decimal::Parse(Trim(wheel.WheelWin));
  std::string added = amount ? "+" + services::AmountText(*amount) : wheel.WheelWin;
  co_await Seconds(view->Config()->GetWinTime(Short));
  for (const PrizeChange& one : changes) reels->ReelAt(one.cell)->ShowTwinAnimation(0, Full);
  view->PlaySound("Bug_Update");
  co_await Seconds(delayBeforeUpdatePrize + 0.4);
  for (const PrizeChange& one : changes) Rise(rising, sky, added, PlaceOf(one.cell));
  co_await Seconds(0.6);
  for (const PrizeChange& one : changes) Change(one);
  co_await Seconds(0.4);
  view->PlaySound("Bug_Glow");
  co_await Seconds(0.4);
  Shine(none);
  bonusController->Wheel()->Rest();
}

void JossamirRespinGame::Shine(int colour) {
  for (int cell : PrizeCells()) {
    bool isLit = colour == none || reels->SymbolOf(cell) == coloured + colour;
    CanvasGroup* twin = reels->ReelAt(cell)->GetTwinSymbol(0)->Group();
    KillTweens(twin);
    FadeTo(twin, isLit ? 1 : 0.3f, 0.2f);
    if (isLit && colour != none) reels->ReelAt(cell)->ShowTwinAnimation(0, Short);
  }
}

// A full lantern makes all of them worth more, before they are counted.
Routine JossamirRespinGame::CoPay(std::vector<PrizePay> pays) {
  if (pays.empty()) co_return;
  co_await CoMultiplyAllValues();
  co_await HoldAndWin::CoPay(std::move(pays));
}

Routine JossamirRespinGame::CoMultiplyAllValues() {
  const JossamirRespinData* last = nullptr;
  for (const JossamirRespinData& one : Now().Respins)
    if (one.IsRespin()) last = &one;
  if (!last || !last->Filled) co_return;
  Texts values = last->FilledWindowmisc;
  std::string by = "x" + last->FilledMult.Trimmed().Text();
  fillMotion->Play("final");
  view->PlaySound("Bug_Glow");
  co_await Seconds(delayBeforeFinalFx);
  for (int cell : PrizeCells()) Rise(rising, sky, by, PlaceOf(cell));
  co_await Seconds(0.6);
  for (int cell : PrizeCells())
    if (size_t at = static_cast<size_t>(cell); at < values.size())
      Change({cell, game->prizes.Read(values[at], view->PlayedBet())});
  co_await Seconds(1);
}

// Then the reels show again what began it.
Routine JossamirRespinGame::CoTotal() {
  co_await HoldAndWin::CoTotal();
  Texts texts = view->TextsOf(Now());
  reels->Show(Now().Last, texts);
  Keep({Now().Last, texts});
}

void JossamirRespinGame::OnClose() {
  if (reels->ReelAt(0) && canvas->IsEnabled()) Shine(none);
  KillTweens(night);
  if (view->IsActiveView()) FadeTo(night, 0, 0.4f);
  else night->SetAlpha(0);
  fill->Empty();
  fill->Open(false);
  fillMotion->Rewind("final");
  Flights::Below(sky).Clear();
}

// ---- who taps into the dark finds somebody there, each time somebody else

class JossamirSecretController : public Component, public IPointerClick {
 public:
  void OnStart() override {
    view = GetInParents<LineSlotView>();
    view->SlotViewInit.Subscribe(this, [this] { currentFXIndex = 0; });
  }
  void OnPointerClick(PointerEvent& event) override {
    if (activeFXInstance || fxTemplates.empty() || !view->IsActiveView()) return;
    Object* one = fxTemplates[currentFXIndex++ % fxTemplates.size()].Build(Host());
    one->SetWorldPosition(event.place);
    CallLater(one, duration, [one] { one->Destroy(); });
    activeFXInstance = one;
    if (auto* secrets = view->Get<SlotGameSecretsAnalytic>())
      secrets->IncreaseSecretActivatesCount("click", 1, SecretActivationType::Click);
  }

 private:
  std::vector<Template> fxTemplates = field("fxTemplates");
  float duration = field("duration", 1.0f);
  size_t currentFXIndex = 0;
  Ref<Object> activeFXInstance;
  Ref<LineSlotView> view;
};

const Component::Known<JossamirMiniWheel> wheel;
const Component::Known<JossamirSash> sash;
const Component::Known<JossamirBonusController> bonus;
const Component::Known<JossamirRules> rules;
const Component::Known<JossamirSlotView> view;
const Results::Known<Result> result("jossamir");
const Component::Known<JossamirSpecialGame> special;
const Component::Known<JossamirRespinGame> respins;
const Component::Known<JossamirSecretController> secret;

}  // namespace
}  // namespace games::jossamir
