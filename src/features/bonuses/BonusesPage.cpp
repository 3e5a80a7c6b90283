#include "features/bonuses/BonusesPage.h"

#include "core/ControllersManager.h"
#include "core/names/SubPageId.h"
#include "core/time/DateTimeExtensions.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Ratio.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/Display.h"
#include "engine/scene/World.h"
#include "engine/ui/Settling.h"
#include "features/bonuses/BonusPopups.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/text/MoneyText.h"
#include "shell/menu/LeftPanelController.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/pages/PageParameter.h"
#include "shell/popups/ReadyPopups.h"

namespace features::bonuses {
namespace {

const Component::Known<BonusCard> card;
const Component::Known<BonusHistoryItem> item;
const Component::Known<BonusesPage> known;
const Action::Known terms("OpenTerms", &BonusesPage::OpenTerms), support("OpenSupport", &BonusesPage::OpenSupport),
    rules("OpenRules", &BonusesPage::OpenRules);
using enum BonusMoneyAccountStatus;

BonusesController* Bonuses() { return GetController<BonusesController>(); }

std::string DateText(const std::string& moment) {
  auto date = FindTimeSince1970(moment);
  return date && !moment.empty() ? date->Text("dd.MM.yyyy") : "";
}

std::string TermsAddress() { return Localization::Instance().FindTranslation("BonusesRulesTermsUrl").value_or(""); }

// What taking this bonus means for the one that the player has: a bonus that waits for its deposit is replaced.
std::string OtherBonus(const BonusInfo& bonus) {
  const BonusHistoryInfo *waiting = Bonuses()->Find(ACTIVATED), *played = Bonuses()->Find(IN_PROGRESS);
  if (waiting) return waiting->rule.id == bonus.id ? "" : Format(Term("BonusesCardInstead"), waiting->rule.title);
  return played ? Format(Term("BonusesCardPlayed"), played->rule.title) : "";
}

std::string HowItEnded(const BonusHistoryInfo& account) {
  if (account.Is(CANCELED)) return Term("BonusesHistoryFinishedText_02");
  if (account.Is(COMPLETED) && account.withdrawAmount > 0)
    return Term("BonusesPopUpCongratulations2Text_01") + " " + MoneyText(account.withdrawAmount);
  if (account.finishCode == "WAGERING_EXPIRED")
    return Format(Term("BonusesPopUpInfoTimeOut"), MoneyText(account.initBalance));
  if (account.finishCode == "BALANCE_ZERO") return Term("BonusesHistoryUsedUp");
  if (account.finishCode == "SMALL_PURCHASE")
    return Format(Term("BonusesPopUpTooSmall"), MoneyText(account.rule.minDepositAmount));
  return Term("BonusesHistoryFinishedText_01");
}

}  // namespace

// ---- a bonus to take

void BonusCard::OnCreate() {
  get->Clicked.Subscribe(this, &BonusCard::OnGet);
  cancel->Clicked.Subscribe(this, &BonusCard::OnCancel);
  details->Clicked.Subscribe(this, &BonusCard::OnDetails);
  for (const auto& button : {get, cancel}) AddUnique(Bonuses()->waits, Ref<ILoading>(button));
}

void BonusCard::Show(const BonusInfo& shown) {
  if (std::exchange(bonus, shown) != shown) get->Need<Settling>()->Restart();  // a tap now meant what stood here
  const BonusHistoryInfo* waiting = Bonuses()->Find(ACTIVATED);
  bool isMine = waiting && waiting->rule.id == bonus.id;
  percent->SetText(Format(Term("BonusesCardPercent"), bonus.Percent()));
  name->SetText(bonus.title);
  bool isFirst = bonus.type == BonusMoneyType::FIRST_DEPOSIT;
  std::string when = Term(isFirst ? "BonusesCardFirstDepoInfo" : "BonusesCardNormalDepoInfo");
  std::string other = OtherBonus(bonus);
  kind->SetText(other.empty() ? when : when + "\n" + other);
  const Decimal first = bonus.For(bonus.minDepositAmount), &most = bonus.maxBonusAmount;
  least->SetTerm(most <= 0      ? "BonusesCardLeastOnly"
                 : first < most ? "BonusesCardLeast"
                                : "BonusesCardWhole");  // a larger deposit brings no more
  least->SetParameters({MoneyText(bonus.minDepositAmount), MoneyText(first), MoneyText(most)});
  terms->SetTerm("BonusesCardTerms");
  terms->SetParameters({Times(bonus.wageringNumber), Times(Decimal(bonus.maxWithdrawBonusMultiplier))});
  activated->SetActive(isMine);
  cancel->Host()->SetActive(isMine);
  get->Host()->SetActive(!isMine);
}

// Where only some games count he reads so first.
void BonusCard::OnGet() {
  if (bonus.allowedGames.empty()) Bonuses()->TryActivateBonus(bonus);
  else OnDetails();
}

void BonusCard::OnCancel() {
  if (const BonusHistoryInfo* waiting = Bonuses()->Find(ACTIVATED)) Bonuses()->TryFinishBonusAccount(waiting->id);
}

void BonusCard::OnDetails() {
  // The row may show another bonus by the time he decides.
  PopupButton next{"BonusesTake", [bonus = bonus] { Bonuses()->TryActivateBonus(bonus); }};
  const BonusHistoryInfo* waiting = Bonuses()->Find(ACTIVATED);
  if (waiting && waiting->rule.id == bonus.id)
    next = {"BonusesGiveUp", [id = waiting->id] { Bonuses()->TryFinishBonusAccount(id); }};
  IPopup* popup =
      ShowPopup(PopupData::BonusCardDetails, "PageBonuses", "BonusesCardNormalDepoInfo", next, PopupButton{"Close"});
  if (!popup) return;
  popup->UpdateTitle(bonus.title);
  popup->UpdateMainText(Trim(GamesText(bonus) + "\n" + OtherBonus(bonus)));
  popup->UpdateData(bonus);
}

// ---- a bonus of his

void BonusHistoryItem::OnCreate() {
  Ref(Get<Button>())->Clicked.Subscribe(this, &BonusHistoryItem::OnClick);
  deposit->Clicked.Subscribe(this, &BonusHistoryItem::OnDeposit);
  cancel->Clicked.Subscribe(this, &BonusHistoryItem::OnCancel);
  AddUnique(Bonuses()->waits, Ref<ILoading>(cancel));
}
void BonusHistoryItem::OnClick() { NeedInParents<BonusesPage>()->Unfold(account.id); }
void BonusHistoryItem::OnCancel() { Bonuses()->TryFinishBonusAccount(account.id); }
void BonusHistoryItem::OnDeposit() { Bonuses()->GoToDeposit(account.rule); }

float BonusHistoryItem::MoreHeight(const BonusHistoryInfo& account, float width) {
  if (!account.IsOpen()) return 44;
  const std::string text = ConditionsText(account.rule);
  return text.empty() ? 128 : 136 + TextLayout::Measure(text, {.style = "small"}, width).y;
}

void BonusHistoryItem::Show(const BonusHistoryInfo& shown, float unfolded, float moreHeight) {
  account = shown;
  more->SetActive(unfolded > 0);
  arrow->SetRotation(180 * unfolded);
  bool isPlayed = account.Is(IN_PROGRESS), isWaiting = account.Is(ACTIVATED), isOpen = isPlayed || isWaiting;
  name->SetText(account.rule.title);
  status->SetTerm(isWaiting  ? "BonusesHistoryStatus_01"
                  : isPlayed ? "BonusesHistoryStatus_02"
                             : "BonusesHistoryStatus_03");
  dot->SetColor(isWaiting  ? Color{0.22f, 0.69f, 1, 1}
                : isPlayed ? Color{0.24f, 0.86f, 0.6f, 1}
                           : Color{0.6f, 0.55f, 0.72f, 1});
  std::string when = DateText(isWaiting ? account.createdAt : isPlayed ? account.wageringStartTime : account.closedAt);
  std::string whole = account.initBalance > 0 ? MoneyText(account.initBalance) : "";
  date->SetText(when.empty() || !isOpen ? when
                : isWaiting             ? Format(Term("BonusesTakenOn"), when)
                                        : Format(Term("BonusesCreditedOn"), whole, when));
  // Wins may go to the bonus, so what he has now can be more than what was credited.
  credited->SetText(isPlayed ? MoneyText(account.balance) : whole);
  bar->Host()->SetActive(isPlayed);
  percent->Host()->SetActive(isPlayed);
  conditions->SetText(isOpen ? ConditionsText(account.rule) : "");
  cancel->Host()->Parent()->SetPosition({0, 64 - moreHeight});
  cancel->Host()->SetActive(isOpen);
  deposit->Host()->SetActive(isWaiting);
  most->Host()->SetActive(isWaiting && account.rule.maxBonusAmount > 0 && account.rule.multiplier > 0);
  bar->SetValueSilently(Ratio(account.wageringBalance, account.wageringMinBalance));
  const Decimal needed = std::max<Decimal>(account.wageringMinBalance, account.wageringBalance);
  const Decimal done =
      needed > 0 ? (account.wageringBalance * 100).DividedBy(needed, 2, Rounding::Truncate).Trimmed() : 0;
  percent->SetText(Term("BonusesHistoryInProgressText_01_00") + " " +
                   Format(Term("BonusesHistoryInProgressText_01_01"), done));
  if (isPlayed) {
    info->SetText(LeftToPlay(account));
  } else if (isWaiting) {
    const bool hasMost = account.rule.maxBonusAmount > 0 && account.rule.multiplier > 0;
    const std::string upTo =
        hasMost ? MoneyText(account.rule.maxBonusAmount.DividedBy(Decimal(account.rule.multiplier), 2)) : "";
    info->SetTerm("BonusesHistoryActivatedText_02");
    info->SetParameters({MoneyText(account.rule.minDepositAmount), upTo});  // the casino's own text may name both
    most->SetTerm("BonusesHistoryActivatedMost");
    most->SetParameters({upTo});
  } else {
    info->SetText(HowItEnded(account));
  }
}

// ---- the page

void BonusesPage::OnStart() {
  auto* navigator = GetController<IPageNavigator>();
  for (const auto& tab : tabs) tab->Init(navigator);
  if (navigator) navigator->SubPageChanged.Subscribe(this, &BonusesPage::OnSubPageChanged);
  if (!Bonuses()) return;
  Display::Shared().Changed.Subscribe(this, [this] {
    World::Current().Later(WhileAlive(this, [this] {
      if (isActive && loadingContent->HasContents()) ShowHistory();  // what he reads is no older and no newer by that
    }));
  });
  Bonuses()->Updated.Subscribe(this, &BonusesPage::Show);
  Bonuses()->Failed.Subscribe(this, [this] { loadingContent->Fail(); });
}

void BonusesPage::Activate(const Param& param) {
  hasChosenTab = false;
  unfolded.clear();
  terms->SetActive(!TermsAddress().empty());
  DefaultPage::Activate(param);
  for (const auto& tab : tabs) tab->SetSelected(tab->SubPageId() == SubPageId::BonusesList);
  if (HasAccountOrTell()) {
    PageParameter wish(param);
    if (wish.Is("BonusesDetails"))
      TryActivateSubPage(SubPageId::BonusesDetails, static_cast<int>(ParseWhole(wish.data).value_or(0)));
    const bool areFresh = Bonuses()->AreFresh();
    loadingContent->Ask([] { Bonuses()->UpdateBonusDataFromServer(true); });
    if (areFresh || loadingContent->HasContents()) Show();
    return;
  }
  loadingContent->Arrive();  // a guest has none, and sees nothing of who played before
  for (const auto& each : {list, history}) {
    each->Show(0, {});
    each->ShowNote(RecycledList::Note::Empty);
  }
  if (balance) balance->SetText(MoneyText(0));
}

void BonusesPage::OnSubPageChanged(ISubPage* subPage) {
  if (!isActive) return;
  hasChosenTab = true;
  for (const auto& tab : tabs) tab->SetSelected(tab->SubPageId() == subPage->SubPage());
}

void BonusesPage::Show() {
  if (!isActive || !Bonuses()->IsLoaded()) return;
  const auto& rules = Bonuses()->Rules();
  const auto& accounts = Bonuses()->Accounts();
  loadingContent->Arrive();
  list->Show(rules.size(), [rules](Object& row, int index) { row.Need<BonusCard>()->Show(rules[index]); });
  list->ShowNote(rules.empty() ? RecycledList::Note::Empty : RecycledList::Note::None);
  ShowHistory();
  history->ShowNote(accounts.empty() ? RecycledList::Note::Empty : RecycledList::Note::None);
  if (balance) balance->SetText(MoneyText(GetModel<PlayerBalanceModel>()->PlayerBalance.BonusMoneyTotalBalance));
  if (hasChosenTab || !rules.empty() || accounts.empty()) return;
  if (auto* navigator = GetController<IPageNavigator>()) navigator->TryActivateSubPage(SubPageId::BonusesHistory);
}

void BonusesPage::ShowHistory() {
  auto accounts = Bonuses()->Accounts();
  SortBy(accounts, &BonusHistoryInfo::status);
  std::vector<float> taller;
  std::vector<float> heights;
  for (const auto& account : accounts) {
    heights.push_back(BonusHistoryItem::MoreHeight(account, history->Host()->Size().x - besideConditions));
    taller.push_back(unfolded[account.id] * heights.back());
  }
  auto fill = [this, accounts, heights](Object& row, int index) {
    const auto& account = accounts[index];
    row.Need<BonusHistoryItem>()->Show(account, unfolded[account.id], heights[index]);
  };
  history->Show(accounts.size(), fill, taller);
}

void BonusesPage::Unfold(int accountId) {
  float from = unfolded[accountId];
  std::string id = "unfolds " + std::to_string(accountId);
  KillTweens(id);
  TweenValue(this, from, from > 0 ? 0 : 1, 0.2f, [this, accountId](float part) {
    unfolded[accountId] = part;
    if (isActive) ShowHistory();
  }).SetId(id);
}

void BonusesPage::OpenTerms() {
  if (std::string url = TermsAddress(); !url.empty()) NeedController<INetworkTransportSystem>()->OpenLink(url);
}

void BonusesPage::OpenRules() {
  if (auto* navigator = GetController<IPageNavigator>()) navigator->TryActivateSubPage(SubPageId::BonusesRules);
}

void BonusesPage::OpenSupport() {
  if (auto* menu = GetController<LeftPanelController>()) menu->ShowSupportPopUp();
}

}  // namespace features::bonuses
