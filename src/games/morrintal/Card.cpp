#include "core/ControllersManager.h"
#include "games/morrintal/Morrintal.h"
#include "games/morrintal/MorrintalClickableCard.h"
#include "services/device/VibrationManager.h"
#include "services/text/NumberFormatHelper.h"

namespace games::morrintal {
namespace {
const Component::Known<MorrintalSymbolContainer> known;
const Component::Known<MorrintalClickableCard> clickable;
constexpr float moveTime = 0.5f;

// How the phone vibrates when a card wins, one level for each card.
struct WinLevel {
  float strength, seconds;
};
constexpr WinLevel levels[] = {{0.2f, 1}, {0.2f, 1}, {0.3f, 1.5f}, {0.3f, 1.5f}, {0.3f, 1.5f}, {0.4f, 2.5f}};
}  // namespace

void MorrintalSymbolContainer::SetLabel(const std::vector<Decimal>& pays) {
  bool isKnown = cardId >= 0 && cardId < static_cast<int>(pays.size());
  label->SetText(isKnown ? services::AmountText(pays[cardId]) : "");
}

void MorrintalSymbolContainer::SaveNewPos(Vec2 place) {
  home = place;
  if (!isSelected) MoveTo(home, 1);
}

void MorrintalSymbolContainer::Reset() {
  StopRoutines();
  move.Kill();
  KillTweens(glow);
  KillTweens(dark);
  isSelected = false;
  Host()->SetPosition(home);
  Host()->SetScale(1);
  dark->SetAlpha(0);
  glow->SetAlpha(0);
  winParticle->Clear();
  coins->Clear();
  motion->StopAll();
  rays->SetAlpha(0);
  Turn(0);
}

void MorrintalSymbolContainer::MoveTo(Vec2 place, float scale) {
  move.Kill();
  move = Sequence(this);
  move.Append(engine::MoveTo(Host(), place, moveTime).SetEase(Ease::OutCubic));
  move.Join(ScaleTo(Host(), scale, moveTime).SetEase(Ease::OutBack));
}

void MorrintalSymbolContainer::Select() {
  isSelected = true;
  Host()->SetAsLast();
  glow->SetAlpha(1);
  FadeTo(glow, 0.35f, 0.5f);
  MoveTo({0, home.y}, cardSelectedScale);
}

// On its way back, a card that lies face down turns face up.
void MorrintalSymbolContainer::Deselect() {
  isSelected = false;
  FadeTo(glow, 0, 0.2f);
  FadeTo(dark, 0, 0.2f);
  winParticle->Stop();
  TweenValue(body, turned, std::ceil(turned / 2) * 2, moveTime, [this](float now) { Turn(now); });
  MoveTo(home, 1);
}

void MorrintalSymbolContainer::StepAside(Vec2 place) {
  FadeTo(dark, 0.3f, 0.3f);
  MoveTo(place, cardSmallScale);
}

void MorrintalSymbolContainer::StepBack() {
  FadeTo(dark, 0, 0.3f);
  MoveTo(home, 1);
}

void MorrintalSymbolContainer::Turn(float halves) {
  turned = halves;
  float narrow = std::cos(halves * std::numbers::pi_v<float>);
  body->SetScale({std::max(0.02f, std::abs(narrow)), 1});
  face->SetActive(narrow >= 0);
  back->SetActive(narrow < 0);
}

// The card makes a whole turn, or half a turn more: face up it has won, on its face it has lost, and lies so until the
// player puts it back.
Routine MorrintalSymbolContainer::OnPlay(bool isWin) {
  KillTweens(body);
  const float from = std::fmod(turned, 2.0f);
  FadeTo(glow, 1, spinSeconds);
  co_await TweenValue(body, from, from + ((from < 1) == isWin ? 2 : 3), spinSeconds, [this](float now) {
    Turn(now);
  }).SetEase(Ease::InOutSine);
  Turn(isWin ? 0 : 1);
  FadeTo(glow, 0.35f, 0.3f);
  if (!isWin) co_return;
  winParticle->Play();
  coins->Play();
  if (auto* motor = GetController<services::VibrationManager>();
      motor && cardId >= 0 && cardId < static_cast<int>(std::size(levels)))
    motor->PlayVibration(levels[cardId].strength, levels[cardId].strength, levels[cardId].seconds);
  co_await motion->Play("win");
  winParticle->Stop();
  co_await Seconds(0.47);
}

}  // namespace games::morrintal
