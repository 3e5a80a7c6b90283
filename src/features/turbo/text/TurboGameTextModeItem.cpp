#include "features/turbo/text/TurboGameTextModeItem.h"

#include "core/ControllersManager.h"
#include "engine/data/Localization.h"
#include "services/device/VibrationManager.h"
#include "services/text/NumberFormatHelper.h"

namespace features::turbo {
namespace {
const Component::Known<TurboGameTextModeItem> row;
const Component::Known<TurboGameTextModeItemAdvanced> bigRow;
}  // namespace

using slots::BigWinPopupType;

void TurboGameTextModeItem::OnCreate() {
  replay->Clicked.Subscribe(this, [this] { ReplayClicked.Raise(data); });
}

void TurboGameTextModeItem::Fill(Decimal prize) {
  time->SetText(data.SpinDateTime);
  win->SetText(Format(Term("TurboGameCurrencyAndSum"), AmountText(prize)));
  mult->SetText("x" + AmountText(Decimal(data.GetMultiplier())));
  const bool isWon = data.PlayPrize > 0;
  background->SetAlpha(isWon ? backgroundAlpha : backgroundAlphaLoss);
  win->SetAlpha(isWon ? 1 : winAlphaLoss);
}

void TurboGameTextModeItem::Show(const TextModeSpinData& spin, bool canReplay, float pace) {
  data = spin;
  replay->Host()->SetActive(canReplay);
  Fill(0);
  ShowFinalAnimation(pace);
}

void TurboGameTextModeItem::ShowFinalAnimation(float) {
  Fill(data.PlayPrize);
  appear = TweenValue(this, 0, 1, durationFinalAnim, [this](float part) {
             group->SetAlpha(part);
             Host()->SetScale(Vec2{Lerp(0.85f, 1, part), 1});
           }).OnComplete([this] { AnimationFinished.Raise(); });
}

void TurboGameTextModeItem::Paste(const TextModeSpinData& spin, bool canReplay) {
  data = spin;
  replay->Host()->SetActive(canReplay);
  ShowEnd();
}

void TurboGameTextModeItem::ShowEnd() {
  appear.Kill();
  Fill(data.PlayPrize);
  Host()->SetScale(1);
  group->SetAlpha(1);
}

// ---- great wins

void TurboGameTextModeItemAdvanced::OnCreate() {
  TurboGameTextModeItem::OnCreate();
  vibration = GetController<VibrationManager>();
}

void TurboGameTextModeItemAdvanced::OnDisable() { StopVibration(); }

void TurboGameTextModeItemAdvanced::StopVibration() {
  if (vibration) vibration->StopVibration();
}

void TurboGameTextModeItemAdvanced::ShowTitle(BigWinPopupType type, bool isNew) {
  shown = type;
  static const char* names[] = {"big", "big", "mega", "epic", "ultra_epic"};
  static const BigWinVibrationType rhythms[] = {BigWinVibrationType::Normal, BigWinVibrationType::Normal,
                                                BigWinVibrationType::HorseStep, BigWinVibrationType::Fan,
                                                BigWinVibrationType::FootballChant};
  auto number = static_cast<size_t>(type);
  title->SetPictureName(std::string("wins/") + names[number] +
                        (Localization::Instance().LanguageCode() == "ru" ? "_ru" : "_en"));
  title->SetAlpha(1);
  title->Host()->SetScale(1);
  if (!isNew) return;
  title->Host()->SetScale(3);
  ScaleTo(title->Host(), 1, 0.3f).SetEase(Ease::OutBack);
  if (burst) burst->Play();
  if (!vibration) return;
  vibration->StopVibration();
  vibration->SelectBigWinType(rhythms[number]);
  vibration->PlayVibrationBigWin();
}

void TurboGameTextModeItemAdvanced::ShowFinalAnimation(float pace) {
  isSkipped = false;
  replay->SetInteractable(false);
  TurboGameTextModeItem::ShowEnd();
  Fill(0);
  title->SetAlpha(0);
  shown = BigWinPopupType::Default;
  counted = 0;
  replay->Host()->SetScale(0);
  CoShow(pace);
}

Routine TurboGameTextModeItemAdvanced::CoShow(float pace) {
  float bets = data.GetMultiplier();
  Host()->SetScale(Vec2{0.2f, 1});
  co_await ScaleTo(Host(), 1, widening * pace).SetEase(Ease::OutCubic);
  float seconds = bets / std::max(counterSpeed, config->countSpeed);
  if (config->countSpeed <= 0) seconds = std::min(seconds, longestCount);
  count = TweenValue(this, 0, 1, seconds * pace, [this, bets](float part) {
    Fill(Decimal().Toward(data.PlayPrize, part));
    counted = bets * part;
  });
  Routine titles = CoShowTitles(pace);
  co_await count;
  co_await titles;
  StopVibration();
  ShowEnd();
  if (burst) burst->Play();
  replay->SetInteractable(false);
  replay->Host()->SetScale(0);
  co_await Seconds(isSkipped ? 0 : delayBtnReplay * pace);
  replay->Host()->SetScale(3);
  co_await ScaleTo(replay->Host(), 1, durationShowBtnReplay * pace).SetEase(Ease::InCubic);
  replay->SetInteractable(true);
  AnimationFinished.Raise();
}

Routine TurboGameTextModeItemAdvanced::CoShowTitles(float pace) {
  auto last = static_cast<int>(slots::GetWinType(config->winValues, data.GetMultiplier(), BigWinPopupType::BigWin));
  for (int next = static_cast<int>(BigWinPopupType::BigWin); next <= last; ++next) {
    auto type = static_cast<BigWinPopupType>(next);
    while (!isSkipped && type != BigWinPopupType::BigWin && Reached() < type) co_await NextFrame();
    if (isSkipped) co_return;
    ShowTitle(type, true);
    for (float passed = 0; passed < (titleTime + delayAfterWin) * pace && !isSkipped; passed += Time().delta)
      co_await NextFrame();
  }
}

// A great win is seen to be one, however hurried the player is.
void TurboGameTextModeItemAdvanced::Skip() {
  if (!std::exchange(isSkipped, true)) CoSkip();
}

Routine TurboGameTextModeItemAdvanced::CoSkip() {
  co_await Until([this] { return Reached() != BigWinPopupType::Default; });
  count.Complete();
}

void TurboGameTextModeItemAdvanced::ShowEnd() {
  TurboGameTextModeItem::ShowEnd();
  replay->SetInteractable(true);
  replay->Host()->SetScale(1);
  ShowTitle(slots::GetWinType(config->winValues, data.GetMultiplier(), BigWinPopupType::BigWin), false);
}

}  // namespace features::turbo
