#include "games/jossamir/SixthReel.h"

#include "engine/base/Random.h"
#include "services/text/NumberFormatHelper.h"

namespace games::jossamir {
namespace {
const Component::Known<JossamirBonusController> bonus;
constexpr float rows = 3;  // of this reel. A window is as tall as the reel: so many rows away it is out of sight
}  // namespace

void JossamirBonusController::OnCreate() {
  for (int i = 0; i < count; ++i) all.push_back({sash.Build<JossamirSash>(content), static_cast<float>(i) * most});
  landed = {0, {"Wild"}};
  glow->SetAlpha(0);
}

void JossamirBonusController::OnStart() {
  if (!game) return;
  for (const One& one : all) Show(one, Draw());
  Show(all.front(), landed.brings);
  MoveTo(0);
}

void JossamirBonusController::OnFrame() {
  if (std::exchange(size, Host()->Size()) != Host()->Size()) MoveTo(at);
  // If the play was refused, the other reels have stopped: this one returns to the window that stood there.
  if (turning.IsRunning() && beside->State() == ReelState::Stop) Land(landed.place, landed.brings, true);
}

bool JossamirBonusController::OnForcedStop() {
  if (LineOutputPtr result = View()->Output()) LandOn(Of<Result>(*result), true);  // it stops together with the others
  return false;
}

Routine JossamirBonusController::CoPlay(LineOutputPtr result) {
  LandOn(Of<Result>(*result), false);
  while (landing.IsRunning()) co_await NextFrame();
}

void JossamirBonusController::Stop() {
  SpinFeature::Stop();
  KillTweens(this);
  KillTweens(glow);
  glow->SetAlpha(0);
  for (const One& one : all) one.sash->Wheel()->Rest();
  // Windows that were still rolling when the game closed leave the sight.
  for (One& one : all)
    if (!Stands() && one.isSeen) one.place = at - 3 * rows;
  MoveTo(Stands() ? all[standing].place - static_cast<float>(*landed.place) : at);
}

void JossamirBonusController::Turn(IReelsSpinner* with) {
  Stop();
  beside = with;
  turning = CoTurn();
  glow->SetAlpha(1);
}

void JossamirBonusController::LandOn(const Result& result, bool isForced) {
  Land(result.WindowPlace, {result.Wheel ? result.Wheel->WheelName : ""}, isForced);
}

Routine JossamirBonusController::CoTurn() {
  for (float time = 0;; time += Time().delta) {
    MoveTo(at + speed * std::min(1.0f, time / 0.35f) * Time().delta);
    co_await NextFrame();
  }
}

// A window that has left below comes in again from above, and brings something else.
void JossamirBonusController::MoveTo(float now) {
  at = now;
  Vec2 area = Host()->Size();
  bool lies = area.x > area.y;
  float last = std::ranges::max(all, {}, &One::place).place;
  for (One& one : all) {
    if (one.place - at < -rows - 0.2f) {
      one.place = last += Random::Shared().Range(least, most);
      Show(one, Draw());
    }
    float above = one.place - at;
    if (bool isSeen = std::abs(above) < rows; std::exchange(one.isSeen, isSeen) != isSeen && isSeen && above > 0)
      View()->PlaySound("Fly");
    one.sash->Host()->SetActive(one.isSeen);
    one.sash->Stand(above, (lies ? area.x : area.y) / rows, lies);
  }
}

// The next window that comes in from above is the one that the casino has chosen. Those in sight roll out first.
void JossamirBonusController::Land(std::optional<int> place, Holding brings, bool isForced) {
  if (!turning.IsRunning()) return;
  turning.Stop();
  float highest = -rows, above = static_cast<float>(place.value_or(0));
  for (const One& one : all)
    if (one.place - at < rows) highest = std::max(highest, one.place - at);
  float way = std::max({rows + 1, highest + rows, std::max(rows, highest + rows) - above});
  bool isFound = !place;
  for (size_t i = 0; i < all.size(); ++i) {
    if (all[i].place - at < rows) continue;
    bool isChosen = !std::exchange(isFound, true);
    all[i].place = at + way + (isChosen ? above : most + static_cast<float>(i) * most);
    if (isChosen) {
      standing = i;
      Show(all[i], brings);
    }
  }
  landed = {place, std::move(brings)};
  FadeAnew(glow, 0, isForced ? 0.5f : 1);
  landing = CoLand(at + way, 2.3f * way / speed * (isForced ? 0.7f : 1));
}

Routine JossamirBonusController::CoLand(float to, float seconds) {
  // The curve on which the other reels stop, too.
  static const Curve stop({{0, 0, 0, 2.3f}, {0.38f, 0.88f, 2.3f, 2.3f}, {0.55f, 1.035f, 0, 0}, {1, 1, 0, 0}});
  TweenValue(this, at, to, seconds, [this](float now) { MoveTo(now); }).SetEase(stop);
  co_await Seconds(seconds * 0.38f);
  View()->PlaySound(Stands() ? "Bonus_Reel_Stop" : "Bonus_Reel_Stop_Empty");
  co_await Seconds(seconds * 0.62f);
  KillTweens(this);
  MoveTo(to);
}

// If the casino sends a prize of the window, but no part of the window in sight, it comes in all the way from above.
Routine JossamirBonusController::CoNudge(Holding brings) {
  if (!Stands()) {
    standing = static_cast<size_t>(std::ranges::max_element(all, {}, &One::place) - all.begin());
    all[standing].place = at + rows;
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

// An amount reads "+1.50" and a multiplier "x3". Without a value the window shows the text of its kind.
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

}  // namespace games::jossamir
