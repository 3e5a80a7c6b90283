/*
 * Fills the panels of the lottery's rules and the button that opens them. The carousel reports its
 * current panel to OnPanel, which has that panel fill itself: prizes and ways to earn codes come
 * from the model, winners and the player's codes from requests. The winners panel and its button
 * exist only once a draw can have had winners. The player's codes are loaded in portions, and only
 * when their counts have changed.
 */
#include "features/jackpots/lottery/JackpotRules.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/SubPageId.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/data/Localization.h"
#include "features/jackpots/JackpotRequests.h"
#include "models/GameData.h"
#include "services/text/NumberFormatHelper.h"
#include "services/theme/Themed.h"
#include "shell/pages/IPageNavigator.h"

namespace features::jackpots {
namespace {

const Component::Known<JackpotWinnerTableItem> winner;
const Component::Known<JackpotWinnersRulePart> winnersKnown;
const Component::Known<JackpotTicket> ticket;
const Component::Known<JackpotTicketController> tickets;
const Component::Known<JackpotGetCodesRulePart> getCodes;
const Component::Known<JackpotRulesSubPage> rules;
const Component::Known<JackpotRulesButton> button;

JackpotModel& Model() { return *GetModel<JackpotModel>(); }

// As many digits as the tour's last code has.
int CodeLength() {
  const JackpotTourStatus* tour = Model().GetCurrentTour();
  // A limit of 999999 gives 6. Without a current tour or a positive limit it is 7.
  return tour && tour->codesLimit > 0 ? static_cast<int>(std::to_string(tour->codesLimit).size()) : 7;
}

}  // namespace

// ---- winners

void JackpotWinnerTableItem::Init(const JackpotTourPrizeData& prize) {
  const JackpotPrize* known = JackpotPrizesContainer::Find(prize.prizeType);
  // A prize type we don't know has no icon, and its name is the casino's own.
  icon->Host()->SetActive(known);
  if (known) icon->SetPictureName(known->icon);
  name->SetText(known && !known->fullName.empty() ? known->FullName() : prize.prizeName);
  code->SetText(prize.winCode);
}

bool JackpotWinnersRulePart::IsSuitable() {
  const JackpotTourStatus* tour = Model().GetCurrentTour();
  // Tour 2 or later means that an earlier one was drawn. During tour 1 it takes a finished tour or
  // a finished lottery, and without a current tour the answer is no.
  return tour && (tour->number > 1 || tour->status == "FINISHED" || Model().JackpotStatus == "FINISHED");
}

void JackpotWinnersRulePart::Ask() {
  // The notes for loading and failure show only while no winners are known. Otherwise the table
  // stays readable during the request and after a failure.
  if (winners.list.empty()) list->ShowNote(RecycledList::Note::Loading);
  asking.Ask(Quietly(JackpotRequests::GetJackpotWinners()), [this](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) return Show(ReadRecord<JackpotWinnersData>(answer.parsedContent));
    if (winners.list.empty()) list->ShowNote(RecycledList::Note::Failed);
  });
}

void JackpotWinnersRulePart::Show(const JackpotWinnersData& fresh) {
  if (fresh == winners && !buttons.empty()) return;
  winners = fresh;
  for (const auto& old : std::exchange(buttons, {}))
    if (old) old->Host()->Destroy();
  for (size_t i = 0; i < winners.list.size(); ++i) {
    auto& prizes = winners.list[i].prizes;
    // False sorts before true, so main prizes come first, and ids rise within each group: a main
    // prize 7 with 5 and 2 gives 7, 2, 5.
    SortBy(prizes, [](const auto& prize) { return std::pair(!prize.primary, prize.id); });
    auto* one = tab.Build<MarquellRulesPartButton>(tabs);
    if (!one) continue;
    one->Init(static_cast<int>(i), true);
    one->SetText(TourName(winners.list[i].tourNumber));
    one->Click.Subscribe(this, [this](int index) { OpenTable(static_cast<size_t>(index)); });
    buttons.push_back(one);
  }
  // A single tab offers no choice, so the row of tabs is hidden.
  tabs->SetActive(buttons.size() > 1);
  const JackpotTourStatus* tour = Model().GetCurrentTour();  // its own, or that of the last one before it
  // Tour 3 asks for index 2, and with only two tabs that becomes 1, the last. With no tabs the
  // upper bound of -1 is raised to 0, and OpenTable shows an empty table.
  OpenTable(static_cast<size_t>(
      std::clamp(tour ? tour->number - 1 : 0, 0, std::max(0, static_cast<int>(buttons.size()) - 1))));
}

void JackpotWinnersRulePart::OpenTable(size_t index) {
  for (size_t i = 0; i < buttons.size(); ++i)
    if (buttons[i]) buttons[i]->Select(i == index);
  // An index past the end is allowed: it clears the title and shows the empty note.
  bool isKnown = index < winners.list.size();
  tour->SetText(isKnown ? TourName(winners.list[index].tourNumber) : "");
  // The row callback keeps its own copy, so it doesn't depend on winners, which the next answer
  // may replace.
  const auto prizes = isKnown ? winners.list[index].prizes : std::vector<JackpotTourPrizeData>();
  list->Show(prizes.size(),
             [prizes](Object& row, int line) { row.Need<JackpotWinnerTableItem>()->Init(prizes[line]); });
  list->ShowNote(prizes.empty() ? RecycledList::Note::Empty : RecycledList::Note::None);
  list->ScrollToTop();
}

// ---- the player's codes

void JackpotTicket::UpdateData(int code, bool isActive, int length) {
  std::string digits = std::to_string(code);
  // Code 42 at length 6 becomes "000042". A code that is already longer stays whole.
  if (static_cast<int>(digits.size()) < length) digits.insert(0, static_cast<size_t>(length) - digits.size(), '0');
  number->SetText(digits);
  group->SetAlpha(isActive ? 1 : 0.4f);
}

void JackpotTicketController::OnStart() {
  IPlayer::Changed.Subscribe(this, &JackpotTicketController::Forget);
  ShowCount(0);
}

void JackpotTicketController::ShowCount(int codesOfHis) {
  count->SetText(Term("TotalCodes") + " " + AmountText(codesOfHis));
}

void JackpotTicketController::Forget() {
  // Without this, a new player with the same counts as the last one would look unchanged, and
  // TryUpdate wouldn't open the list.
  shown.reset();
  codes.entries.clear();
  ShowCount(0);
  list->Show(0, {});
}

void JackpotTicketController::TryUpdate() {
  if (IsDemo()) return;
  totals.Ask(Quietly(JackpotRequests::GetJackpotTotalCodes()), [this](const ReqEvtArgs& answer) {
    // A failed count leaves a list that is shown alone. If there is none, the codes are requested
    // anyway.
    if (!answer.IsSuccessResponse()) return shown ? void() : Open();
    auto fresh = ReadRecord<JackpotTotalCodeData>(answer.parsedContent);
    Model().UpdateTickets(fresh.userCount);
    ShowCount(fresh.userCount);
    // Only the player's own counts matter here. The totals of all players may change without
    // touching this list.
    bool isSame = shown && shown->userCount == fresh.userCount && shown->userActiveCount == fresh.userActiveCount;
    if (isSame) return;
    shown = fresh;
    Open();
  });
}

void JackpotTicketController::Open() {
  constexpr int step = 120;
  int length = CodeLength();
  const JackpotTourStatus* tour = Model().GetCurrentTour();
  // Taken once per opening, like the length, and kept by the row callback. In an active tour no
  // code is dimmed, whatever its own flag says.
  bool isAllActive = tour && tour->status == "ACTIVE";
  codes.Open(list, {.ask =
                        [this](const PagedList<JackpotUserCodeData>::Page& wanted) {
                          page.Ask(Quietly(JackpotRequests::GetJackpotCodesStatus(step, wanted.offset)),
                                   [this, wanted](const ReqEvtArgs& answer) {
                                     if (!answer.IsSuccessResponse()) {
                                       if (codes.entries.empty()) shown.reset();  // the next visit asks again
                                       return wanted.Failed();
                                     }
                                     auto part = ReadRecord<JackpotUserCodesList>(answer.parsedContent);
                                     // Counted before the codes are moved out below. Of 150 codes,
                                     // the first portion ends at 120 and there are more to come;
                                     // the second, from offset 120, ends at 150 and is the last.
                                     int known = wanted.offset + static_cast<int>(part.codes.size());
                                     wanted.Arrived(std::move(part.codes), known < part.totalCount);
                                   });
                        },
                    .show =
                        [=](Object& row, const JackpotUserCodeData& code) {
                          row.Need<JackpotTicket>()->UpdateData(code.code, isAllActive || code.active, length);
                        },
                    .id = [](const JackpotUserCodeData& code) { return std::to_string(code.code); }});
}

// ---- how codes are earned

void JackpotGetCodesRulePart::Show() {
  view->Show(false);
  const auto& status = Model().StatusData;
  const auto& progress = Model().ProgressData;
  ahead->SetText(progress ? CodesAhead(*progress, "JackpotAheadCounterText") : "");
  // Levels and factors are paired by index, and extras in the longer list are left out.
  for (size_t i = 0; i < std::min(levels.size(), factors.size()); ++i) {
    // A missing multiplier, or one below 1, counts as 1. A factor of 3 with a multiplier of 2
    // shows "X6", which stands out if the model's MultiplierTickets is 6 as well.
    int total = factors[i] * std::max(1, status ? status->tourMultiplier : 1);
    levels[i]->SetText("X" + std::to_string(total));
    levels[i]->Need<services::Themed>()->SetLook(total == Model().MultiplierTickets ? "sum" : "quiet");
  }
}

// ---- the panels

void JackpotRulesSubPage::OnStart() { carousel->PageChanges.Subscribe(this, &JackpotRulesSubPage::OnPanel); }

void JackpotRulesSubPage::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  // Decided on each visit, and before GoToPage, so that the carousel knows its panels when it is
  // sent to one.
  int winnersPanel = static_cast<int>(JackpotRulesPagesId::Page4Winners);
  if (JackpotWinnersRulePart::IsSuitable()) carousel->IncludePage(winnersPanel);
  else carousel->ExcludePage(winnersPanel);
  carousel->CheckExcludedIds();
  if (auto* panel = param.Get<JackpotRulesPagesId>()) carousel->GoToPage(static_cast<int>(*panel));
  // Fills the panel that is open now, whether or not the carousel moved. It needs isActive, so the
  // base class's Activate comes first.
  OnPanel(carousel->CurrentPageIndex());
}

// While some are left to be earned, and where it matters.
void JackpotRulesSubPage::ShowTicketsLeft(JackpotRulesPagesId panel) {
  const auto& status = Model().StatusData;
  const JackpotTourStatus* tour = Model().GetCurrentTour();
  bool matters = panel == JackpotRulesPagesId::Page1Prizes || panel == JackpotRulesPagesId::Page4Winners ||
                 panel == JackpotRulesPagesId::Page5Codes;
  // An unknown tour doesn't hide the number, only a finished one does. The object for the next
  // code is stricter and wants an active tour.
  ticketsLeft->Host()->SetActive(matters && status && !(tour && tour->status == "FINISHED"));
  toNextCode->SetActive(tour && tour->status == "ACTIVE");
  if (status) ticketsLeft->SetText(Format(Term("JackpotLeftInTour"), AmountText(status->tourCodesLeft)));
}

void JackpotRulesSubPage::OnPanel(int index) {
  if (!isActive) return;
  ShowTicketsLeft(static_cast<JackpotRulesPagesId>(index));
  switch (static_cast<JackpotRulesPagesId>(index)) {
    case JackpotRulesPagesId::Page1Prizes:
      return tours->Init();
    case JackpotRulesPagesId::Page2HowGetCode:
      return howToGet->Show();
    case JackpotRulesPagesId::Page4Winners:
      return winners->Ask();
    case JackpotRulesPagesId::Page5Codes:
      return codes->TryUpdate();
    // The remaining panel, Page3Rules, has nothing to fill.
    default:
      return;
  }
}

void JackpotRulesButton::OnStart() {
  // Only the button to the winners comes and goes. The others stay as they are and need no
  // updates.
  if (panel != JackpotRulesPagesId::Page4Winners) return;
  auto show = [this] { Host()->SetActive(JackpotWinnersRulePart::IsSuitable()); };
  Model().ModelUpdated.Subscribe(this, show);
  show();
}

void JackpotRulesButton::OnClick() {
  // The panel travels as the parameter that JackpotRulesSubPage::Activate reads to choose where to
  // open.
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->TryActivateSubPage(SubPageId::JackPotActiveRules, panel);
}

}  // namespace features::jackpots
