#include "features/wheels/WheelWidget.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/events/ProgressIntEvent.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/names/SubPageId.h"
#include "engine/base/Format.h"
#include "engine/base/Ratio.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "features/wheels/WheelPopupController.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "models/PlayerBalanceModel.h"
#include "models/ProfileModel.h"
#include "services/text/MoneyText.h"
#include "services/theme/ColorThemeManager.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/pages/VariantPageController.h"
#include "shell/popups/ReadyPopups.h"

namespace features::wheels {
namespace {

const Component::Known<WheelOfFortuneWidgetView> progress;
const Component::Known<WheelWidgetController> widget;
const Component::Known<WbarColorController> plate;

constexpr BonusBalanceType wheels[] = {BonusBalanceType::WHEEL_OF_FORTUNE, BonusBalanceType::SUPER_WHEEL,
                                       BonusBalanceType::SECRET_WHEEL};

const PlayerBalanceData& PlayerBalance() { return GetModel<PlayerBalanceModel>()->PlayerBalance; }

int Unconfirmed() {
  double sum = 0;
  for (auto type : wheels)
    if (auto* balance = PlayerBalance().GetBalanceByCurrency(type)) sum += std::floor(balance->UnconfirmedBalance());
  return static_cast<int>(sum);
}

// The one that the player's bets earn wheels by; nothing without any.
const auto* BonusForBets() {
  using enum WheelOfFortuneBonusType;
  const auto& bonuses = GetModel<ProfileModel>()->ProfileData.WheelOfFortuneBonusTypes;
  auto found = std::ranges::find_if(bonuses, [](const auto& one) {
    return one.Active && (one.Type == DAILY_BETS_SUM || one.Type == EXPIRING_BETS_SUM);
  });
  return found == bonuses.end() ? nullptr : &*found;
}

// What the button looks like: the wheel of the first bonus whose bets have their time, whether it runs or not.
BonusBalanceType EarnedKind() {
  const auto& bonuses = GetModel<ProfileModel>()->ProfileData.WheelOfFortuneBonusTypes;
  auto bonus =
      std::ranges::find(bonuses, WheelOfFortuneBonusType::EXPIRING_BETS_SUM, [](const auto& one) { return one.Type; });
  auto kind = bonus == bonuses.end() ? std::nullopt
                                     : ParseEnum<BonusBalanceType>(bonus->Config()["bonus_currency_type"].Text());
  return kind.value_or(BonusBalanceType::SUPER_WHEEL);
}

// All that can be turned; the secret ones only where they are open.
int WheelsOwned() {
  using enum BonusBalanceType;
  bool withSecret = Remote<bool>(RemoteConfigParam::SecretWheelEnable);
  double sum = 0;
  for (auto type : wheels)
    if (auto* balance = PlayerBalance().GetBalanceByCurrency(type); balance && (withSecret || type != SECRET_WHEEL))
      sum += std::floor(balance->Balance());
  return static_cast<int>(sum);
}

}  // namespace

// ---- the way to the next one

void WheelOfFortuneWidgetView::OnStart() {
  GetModel<ProfileModel>()->ModelUpdated.Subscribe(this, &WheelOfFortuneWidgetView::CheckWheelType);
  GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &WheelOfFortuneWidgetView::UpdateProgress);
  IPlayer::Changed.Subscribe(this, &WheelOfFortuneWidgetView::CheckWheelType);
  CheckWheelType();
}

void WheelOfFortuneWidgetView::CheckWheelType() {
  const auto* bonus = BonusForBets();
  maxProgress = bonus ? ReadValue<Decimal>(bonus->Config()["bets_sum"]) : 0;
  if (bonus && daily) daily->SetActive(bonus->Type == WheelOfFortuneBonusType::DAILY_BETS_SUM);
  if (bonus && expiring) expiring->SetActive(bonus->Type == WheelOfFortuneBonusType::EXPIRING_BETS_SUM);
  bool isShown = maxProgress > 0 && !IsDemo();
  if (whole) whole->SetActive(isShown);
  lastWheels = Unconfirmed();
  shownSum.reset();
  motion.Kill();
  if (isShown) UpdateProgress();
}

void WheelOfFortuneWidgetView::UpdateProgress() {
  if (maxProgress <= 0 || IsDemo()) return;
  if (way)
    way->SetText(Format(Term("Wheel_way"), MoneyText(std::min(PlayerBalance().DailyBetsSum, maxProgress)),
                        MoneyText(maxProgress)));
  const Decimal sum = PlayerBalance().DailyBetsSum;
  const int wheelsNow = Unconfirmed();
  bool isEarned = std::exchange(lastWheels, wheelsNow) < wheelsNow;
  bool isFirst = !shownSum;
  if (std::exchange(shownSum, sum) == sum && !isEarned) return;
  float part = Ratio(sum, maxProgress);
  if (auto* filled = dynamic_cast<IFilled*>(bar.Get()); filled && isFirst) filled->SetFill(part);
  else Move(part, isEarned);
  const int percents = static_cast<int>(std::min(1e6, sum / maxProgress * 100));
  EventBusController::Publish(ProgressIntEvent(percents, ProgressTypeEvent::WheelOfFortunePercents));
}

void WheelOfFortuneWidgetView::Move(float part, bool isEarned) {
  auto* filled = dynamic_cast<IFilled*>(bar.Get());
  if (!filled) return;
  motion.Kill();
  motion = Sequence(this);
  float from = filled->GetFill();
  if (isEarned) {
    motion.Append(FillTo(bar, 1, widgetProgressSpeed * (1 - from)));
    motion.Append(FillTo(bar, 0, 0));
    from = 0;
  }
  motion.Append(FillTo(bar, part, widgetProgressSpeed * std::abs(part - from)));
}

// ---- the button

void WheelWidgetController::OnStart() {
  Ref(Get<Button>())->Clicked.Subscribe(this, &WheelWidgetController::OnClick);
  GetModel<LobbyModel>()->ModelUpdated.Subscribe(this, &WheelWidgetController::Show);
  GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &WheelWidgetController::Show);
  GetModel<ProfileModel>()->ModelUpdated.Subscribe(this, &WheelWidgetController::Show);
  IPlayer::Current->DemoUpdated.Subscribe(this, [this](bool) { Show(); });
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, &WheelWidgetController::Show);
  Show();
}

// Where players have a page for their bonuses, the wheels stand there.
void WheelWidgetController::Show() {
  auto* variants = GetController<VariantPageController>();
  bool hasPage = variants && variants->GetIdVariantPage(PageId::BonusPage) == 1;
  Host()->SetActive(!IsDemo() && !hasPage && IsAnyWheel([](const auto& wheel) { return !wheel.Locked; }));
  bool isWaiting = IsAnyWheel([](const auto& wheel) { return wheel.Started; }) || Unconfirmed() > 0;
  BonusBalanceType earned = EarnedKind();
  int owned = WheelsOwned();
  if (icon) icon->SetPictureName("prizes/" + Lower(NameOf(earned)));
  if (mark) mark->SetActive(isWaiting);
  if (badge) badge->SetActive(!isWaiting);
  if (count) count->SetText(Term("WheelMultiplierText") + AmountText(owned));
}

void WheelWidgetController::OnClick() {
  auto* navigator = GetController<IPageNavigator>();
  if (!navigator) return;
  if (navigator->CurrentPageId() != PageId::SuperWheel) return OpenWheels();
  if (navigator->CurrentSubPageId() != SubPageId::Game) navigator->TryActivateMainSubPage();
}

void WbarColorController::OnStart() {
  ThemeFollower::OnStart();
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, [this](IPage*) { OnTheme(); });
}

void WbarColorController::OnTheme() {
  auto* navigator = GetController<IPageNavigator>();
  PageId page = navigator ? navigator->CurrentPageId() : PageId::None;
  bool isGame = GameOf(page);
  Vec2 alphas = isGame ? game : lobby;
  if (!plate) return;
  const core::ThemeLook* theme = services::ColorThemeManager::Current().GetLook(look);
  Color color = theme && theme->color ? *theme->color : plate->GetColor();
  color.a = IsNight() ? alphas.y : alphas.x;
  plate->SetColor(color);
}

}  // namespace features::wheels
