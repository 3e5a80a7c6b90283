#include "features/battles/BattlePanel.h"

#include "engine/ui/Action.h"
#include "engine/ui/UIExtensions.h"
#include "services/text/NumberFormatHelper.h"

namespace features::battles {
namespace {

const Component::Known<BattlePanel> panelKnown;
const Component::Known<BattleScoreFlyer> flyerKnown;
const Component::Known<BattleAutoSpins> autoKnown;
const Action::Known showFlyer("ShowFlyer", &BattleScoreFlyer::ShowFlyer);
const Action::Known flyToMe("FlyToMe", &BattleScoreFlyer::FlyToMe);
const Action::Known flyToOpponent("FlyToOpponent", &BattleScoreFlyer::FlyToOpponent);

}  // namespace

// ---- a player

void BattlePanel::SetPanel(const BattleLoadData::Side& side) { SetPanel(side.avatar, side.Score()); }

void BattlePanel::SetPanel(const AvatarSettingsData& avatar, long long newScore) {
  if (profile) profile->SetWidgetFromData(avatar);
  score = newScore;
  scoreText->SetText(AmountText(score));
}

void BattlePanel::SetScore(long long newScore) {
  score = newScore;
  scoreText->SetText(AmountText(score));
  if (star) PunchScale(star, {0.5f, 0.5f}, 0.5f, 2);
}

void BattlePanel::ShowLead(bool leads) {
  if (!glow || glow->IsPlaying() == leads) return;
  if (leads) glow->Play();
  else glow->Stop();
}

void BattlePanel::ShowTime(float part, bool isEnding) {
  if (!timer) return;
  if (!usualColor) usualColor = timer->GetColor();
  timer->SetFill(part);
  timer->SetColor(isEnding ? endingColor : *usualColor);
}

// ---- what a spin has won

void BattleScoreFlyer::Rest() {
  group->SetAlpha(0);
  Host()->SetPosition({});
  Host()->SetScale(0.3f);
  star->SetRotation(0);
}

Tween BattleScoreFlyer::Come() {
  Sequence come(this);
  come.Append(FadeTo(group, 1, showDuration)).Join(ScaleTo(Host(), maxScale, showDuration));
  return come.Append(ScaleTo(Host(), 1, showDuration));
}

Tween BattleScoreFlyer::Fly(const Object* target) {
  Sequence fly(this);
  fly.Append(MoveWorldTo(Host(), target->WorldCenter(), flyDuration).SetEase(Ease::InQuart));
  return fly.Join(ScaleTo(Host(), 0.5f, flyDuration)).Join(RotateTo(star, 360, flyDuration));
}

void BattleScoreFlyer::ShowFlyer() {
  Rest();
  Come();
}

void BattleScoreFlyer::FlyTo(const Object* target) {
  Rest();
  group->SetAlpha(1);
  Host()->SetScale(1);
  Fly(target);
}

void BattleScoreFlyer::ShowAnimation(long long amountScore, Object* target, std::function<void()> landed) {
  flight.Kill();
  if (landing) std::exchange(landing, {})();  // the one before didn't arrive in time
  Rest();
  landing = std::move(landed);
  amountLabel->SetText(std::to_string(amountScore));
  flight = Sequence(this);
  flight.Append(Come());
  flight.Append(Fly(target));
  flight.AppendCallback([this] {
    if (particles) particles->Stop();
    Rest();
    if (landing) std::exchange(landing, {})();
  });
  if (particles) particles->Play();
}

// ---- by itself

void BattleAutoSpins::OnCreate() {
  panelButton->Clicked.Subscribe(this, &BattleAutoSpins::OnPanelButton);
  missClickButton->Clicked.Subscribe(this, &BattleAutoSpins::OnMissClick);
  startAutoSpinButton->Clicked.Subscribe(this, &BattleAutoSpins::OnClickStartAutoSpinButton);
  ShowPanel(false);
}

void BattleAutoSpins::ShowPanel(bool on) {
  SetActiveWithInteractable(panel, on);
  missClickButton->Host()->SetActive(on);
  Show();
}

void BattleAutoSpins::Show() {
  amountSpinsText->SetText(std::to_string(spins));
  labelButton->SetTerm(isAutoSpin ? "Battles_Feature_80" : "Battles_Feature_46");
  ring->SetFill(isAutoSpin && maxSpins > 0 ? static_cast<float>(spins) / static_cast<float>(maxSpins) : 0);
}

void BattleAutoSpins::UpdateSlider(int left, int max) {
  spins = left;
  maxSpins = max;
  Show();
}

void BattleAutoSpins::OnEndBattle() {
  isAutoSpin = false;
  ShowPanel(false);
}

void BattleAutoSpins::OnClickStartAutoSpinButton() {
  isAutoSpin = !isAutoSpin;
  ShowPanel(false);
  AutoSpinChanged.Raise(isAutoSpin);
}

}  // namespace features::battles
