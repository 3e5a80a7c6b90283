/*
 * Shows the lottery as one of several states, each a sub-page that judges from the shared
 * JackpotModel whether it suits. Opening the page, a change of player or a sub-page's NeedUpdate
 * leads to Refresh, which requests data, and OnNews then activates the first state that suits. As
 * long as the model holds a last prize, the base check rules out the countdown and progress
 * states, so the draw plays until that prize counts as seen, and its result follows. While the
 * next state is overdue, the page asks again after growing pauses.
 */
#include "features/jackpots/lottery/JackpotPage.h"

#include "core/ControllersManager.h"
#include "core/EventBusController.h"
#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/CountedWord.h"
#include "engine/data/Localization.h"
#include "features/jackpots/JackpotRequests.h"
#include "features/jackpots/lottery/JackpotRecords.h"
#include "models/GameData.h"
#include "services/text/NumberFormatHelper.h"
#include "services/text/NumeralEndingHelper.h"
#include "services/text/TimeLib.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/pages/LeaveClosedPage.h"
#include "shell/timers/CountdownText.h"

namespace features::jackpots {
namespace {

const Component::Known<CountdownJackpotSubPage> countdownKnown;
const Component::Known<JackpotTourCodesInfoLayout> toursKnown;
const Component::Known<JackpotProgressSubPage> progressKnown;
const Component::Known<JackpotLotteryDrumSubPage> drumKnown;
const Component::Known<JackpotSubPage> stateKnown;
const Component::Known<JackpotWinCodeSubPage> winCodeKnown;
const Component::Known<JackpotPage> pageKnown;
const Action::Known done("Done", &JackpotWinCodeSubPage::OnDone);

JackpotModel& Model() { return *GetModel<JackpotModel>(); }

// Null without a status or a prize in it. The pointer leads into the model's own data, so use it
// at once and don't keep it across an update.
const LastJackpotTourPrizeData* LastPrize() {
  const auto& status = Model().StatusData;
  return status && status->lastTourPrize ? &*status->lastTourPrize : nullptr;
}

// Without a controller a prize counts as unseen, so the draw suits and its result doesn't.
bool WasSeen(const LastJackpotTourPrizeData& prize) {
  auto* controller = GetController<JackpotController>();
  return controller && controller->Shown.IsFull(prize.tourId, prize.winCode);
}

// Our own term wins over the casino's prizeName, which serves for a type we don't know or one
// without a winName.
std::string NameOfPrize(const LastJackpotTourPrizeData& prize) {
  const JackpotPrize* known = JackpotPrizesContainer::Find(prize.prizeType);
  return known && !known->winName.empty() ? Term(known->winName) : prize.prizeName;
}

// A date that is empty or can't be read isn't known; it is never today.

std::string DayOf(const std::string& text) {
  auto date = FindTimeSince1970(text);
  return date ? DayAndMonth(*date) : "";
}

}  // namespace

std::string TourName(int number, const std::string& term) { return Upper(Format(Term(term), RomanText(number))); }

// A last prize rules this out whatever the status says. The draw and the result override it to
// judge the prize themselves.
bool JackpotSubPage::IsSuitable() const { return !LastPrize() && Contains(statusesToShow, Model().JackpotStatus); }

// ---- before a tour

void CountdownJackpotSubPage::OnStart() {
  timer->InitTimer(0);
  timer->TimerCompleted.Subscribe(this, &CountdownJackpotSubPage::OnTimeIsUp);
  // Updates that come while the sub-page is inactive can be ignored, since Activate calls Show
  // anyway.
  Model().ModelUpdated.Subscribe(this, [this] {
    if (isActive) Show();
  });
}

// The lottery begins with its first tour. Afterwards the casino says when the next one does, and which it is.
CountdownJackpotSubPage::Start CountdownJackpotSubPage::Next() const {
  const auto& status = Model().StatusData;
  const auto& raffle = Model().TourRaffleData;
  // Gives a date only if it can be read and still lies ahead of the server's clock.
  auto future = [](const std::string& text) {
    auto date = FindTimeSince1970(text);
    return date && date->ToUtc() > ServerNow() ? date : std::nullopt;
  };
  // The start of the whole lottery goes first and means tour 1. Once it has passed, the raffle's
  // first phase counts: if that is tomorrow and tourNumber is 3, the result is tomorrow and 3,
  // while a tourNumber of 0 becomes 1. Checking start before raffle-> matters, as a start found
  // there proves that there is a raffle.
  if (auto start = future(status ? status->jackpotStartDate : "")) return {start, 1};
  auto start = future(raffle ? raffle->startFirstPhase : "");
  return {start, start && raffle->tourNumber > 0 ? raffle->tourNumber : 1};
}

bool CountdownJackpotSubPage::IsSuitable() const {
  const auto& raffle = Model().TourRaffleData;
  bool hasFirstPhase = raffle && FindTimeSince1970(raffle->startFirstPhase);
  // Suits with a start ahead, or when no first phase can be read at all. A first phase that has
  // passed, with no other start ahead, leaves the place to the draw, which wants a start at or
  // before now.
  return JackpotSubPage::IsSuitable() && (Next().date || !hasFirstPhase);
}

void CountdownJackpotSubPage::Activate(const Param& param) {
  Show();
  JackpotSubPage::Activate(param);
}

void CountdownJackpotSubPage::Show() {
  // Without a target the tour number still stands in the title, but the soon text and its object
  // replace the countdown.
  auto [target, tour] = Next();
  title->SetText(TourName(tour));
  countdownTitle->SetText(Format(Term(target ? "JackpotNextTour" : "JackpotSoon"), RomanText(tour)));
  countdown->SetActive(target.has_value());
  comingSoon->SetActive(!target);
  rulesButton->SetActive(Model().JackpotStatus != "NOT_STARTED");
  if (target) timer->SetDigitalTimer(*target);
}

void CountdownJackpotSubPage::Deactivate() {
  // JackpotPage deactivates its sub-pages without asking which one is active, so this can run on
  // one that never started its timer.
  if (isActive) timer->KillTimer();
  JackpotSubPage::Deactivate();
}

void CountdownJackpotSubPage::OnTimeIsUp() {
  if (!isActive) return;
  // Once the start is no longer ahead, Next has no date. Show then turns to the soon text, and
  // IsOver becomes true, which lets the page keep asking after the refresh raised here.
  Show();
  NeedUpdate.Raise();
}

// ---- while codes are earned

void JackpotTourCodesInfoLayout::Init() {
  // The rows are built anew on each call, and the old ones go before the status is checked, so
  // without a status the list ends up empty.
  for (Object* old : rows->Children()) old->Destroy();
  const auto& status = Model().StatusData;
  if (!status) return;
  const JackpotTourStatus* current = Model().GetCurrentTour();
  for (const JackpotTourStatus& tour : status->jackpotTours) {
    Object* one = row.Build(rows);
    // A template may lack a part, or its Text: that text is then skipped.
    auto say = [&](const char* part, const std::string& text) {
      Object* object = one->Child(part);
      if (auto* label = object ? object->Get<Text>() : nullptr) label->SetText(text);
    };
    say("Name", TourName(tour.number, tourName));
    // The limit is the highest code, hence one more code than its value: 999999 stands for
    // 1000000. The long long keeps the sum from overflowing at the top of int.
    say("Codes", Term("JackpotTourCodePrefix") + " " + AmountText(tour.codesLimit + 1ll));
    // The current tour is told by its address, so the loop must go over the model's tours by
    // reference. A copy would match nothing.
    if (Object* mark = one->Child("Mark")) mark->SetActive(&tour == current);
  }
}

// The casino's own sentence holds «код» and takes its ending; ours takes the whole word.
std::string CodesAhead(const JackpotProgressData& progress, const char* term) {
  // With nobody ahead, or a negative count, there is no sentence at all.
  if (progress.ahead <= 0) return "";
  static const services::NumeralEndingHelper endings("ов", "а");
  return Format(Term(term), AmountText(progress.ahead), endings.GetRussianEnding(progress.ahead),
                CountedWord("JackpotCodes", progress.ahead));
}

void JackpotProgressSubPage::OnStart() {
  Model().ModelUpdated.Subscribe(this, [this] {
    if (isActive) Show();
  });
}

void JackpotProgressSubPage::Activate(const Param& param) {
  JackpotSubPage::Activate(param);
  presenter->Show(false);
  // The main prize is set once per visit. Show, which also runs on each model update, leaves it
  // alone.
  const JackpotPrize* main = JackpotPrizesContainer::Find("JACKPOT");
  prize->SetText(main ? main->FullName() : "");
  Show();
}

void JackpotProgressSubPage::Show() {
  const auto& status = Model().StatusData;
  const auto& progress = Model().ProgressData;
  // Until both records are there, the texts stay as they were.
  if (!status || !progress) return;
  ahead->SetText(CodesAhead(*progress));
  ticketsLeft->SetText(AmountText(status->tourCodesLeft));
  whatIsLeft->SetParameters({status->tourCodesLeft});
  tours->Init();
}

// ---- the draw

void JackpotLotteryDrumSubPage::OnStart() {
  // Each ball picked asks for the code totals again, and the last one makes the page fetch the
  // news.
  drum->BallPicked.Subscribe(this, &JackpotLotteryDrumSubPage::ShowCodes);
  drum->AllPicked.Subscribe(this, [this] { NeedUpdate.Raise(); });
  watch->Clicked.Subscribe(this, &JackpotLotteryDrumSubPage::OnWatch);
}

bool JackpotLotteryDrumSubPage::IsSuitable() const {
  // With a last prize only its being seen counts, not the status or the dates: an unseen one is
  // drawn, a seen one is left to the result. Without one, the draw suits once its first phase has
  // begun.
  if (auto* prize = LastPrize()) return !WasSeen(*prize);
  const auto& raffle = Model().TourRaffleData;
  auto start = raffle ? FindTimeSince1970(raffle->startFirstPhase) : std::nullopt;
  return JackpotSubPage::IsSuitable() && start && start->ToUtc() <= ServerNow();
}

void JackpotLotteryDrumSubPage::Activate(const Param& param) {
  // The base class goes first, because ShowCodes does nothing while isActive is false.
  JackpotSubPage::Activate(param);
  const auto& raffle = Model().TourRaffleData;
  const LastJackpotTourPrizeData* prize = LastPrize();
  int tour = prize ? prize->tourNumber : raffle ? raffle->tourNumber : 1;
  title->SetText(TourName(std::max(1, tour)));
  // The prize and the raffle share the interface for phase dates, so one path reads either. The
  // prize goes first, as its tour may no longer be the raffle's.
  const IJackpotTourDates* phases = prize ? static_cast<const IJackpotTourDates*>(prize) : raffle ? &*raffle : nullptr;
  std::string first = phases ? DayOf(phases->StartFirstPhase()) : "",
              second = phases ? DayOf(phases->StartSecondPhase()) : "";
  // Two phases on one day, or an unknown second one, show a single date instead of a range.
  dates->SetText(first == second || second.empty() ? first : first + " – " + second);
  codesBlock->SetActive(false);
  ShowCodes();
  drum->Init();
  watch->Host()->SetActive(false);
  untilLive->Host()->SetActive(false);
  // Remembers how the draw began. IsOutdated compares this with the model later, when a prize may
  // have come.
  isLive = !prize;
  CoOfferBroadcast();
}

// A draw opened without a prize is outdated once one arrives. OnNews then deactivates and
// activates it again, so that it starts over with that prize.
bool JackpotLotteryDrumSubPage::IsOutdated() const { return isLive && LastPrize(); }

void JackpotLotteryDrumSubPage::Deactivate() {
  if (isActive) {
    drum->Clear();
    // The broadcast loop has no end of its own: this is what stops it.
    StopRoutines();
    asking.LetGo();
  }
  JackpotSubPage::Deactivate();
}

void JackpotLotteryDrumSubPage::ShowCodes() {
  // The totals belong to a draw without a prize yet. With one, the block stays hidden, as Activate
  // left it.
  if (!isActive || LastPrize()) return;
  Request request = Quietly(JackpotRequests::GetJackpotTotalCodes());
  asking.Ask(request, [this](const ReqEvtArgs& answer) {
    // A failed answer keeps the totals that are shown, or the block hidden if none have come yet.
    if (!answer.IsSuccessResponse()) return;
    auto all = ReadRecord<JackpotTotalCodeData>(answer.parsedContent);
    codesBlock->SetActive(true);
    codes->SetText(
        Format(Term("JackpotCodesInGame"), all.totalActiveCount, all.totalCount, all.userActiveCount, all.userCount));
  });
}

Routine JackpotLotteryDrumSubPage::CoOfferBroadcast() {
  for (;;) {
    const auto& raffle = Model().TourRaffleData;
    auto start = raffle ? FindTimeSince1970(raffle->startRaffleOnline) : std::nullopt;
    // Rounded up, so 0.2 seconds left still count as 1 and the button doesn't appear early.
    // Without a known start it is 0, and a link alone is enough to offer the broadcast.
    double left = start ? std::ceil((start->ToUtc() - ServerNow()).TotalSeconds()) : 0;
    watch->Host()->SetActive(left <= 0 && raffle && !raffle->raffleOnlineLink.empty());
    untilLive->Host()->SetActive(left > 0);
    // The cap at 1e9 keeps the cast within int, whose range ends near 2.1e9.
    if (left > 0)
      untilLive->SetText(Format(Term("JackpotLiveIn"), CountdownText::TextOf(static_cast<int>(std::min(left, 1e9)))));
    co_await RealSeconds(1);
  }
}

void JackpotLotteryDrumSubPage::OnWatch() {
  // The link is read at the click, not remembered, since the model may have changed since the
  // loop's last pass.
  const auto& raffle = Model().TourRaffleData;
  if (raffle && !raffle->raffleOnlineLink.empty())
    NeedController<INetworkTransportSystem>()->OpenLink(raffle->raffleOnlineLink);
}

// ---- its result

bool JackpotWinCodeSubPage::IsSuitable() const { return LastPrize() && WasSeen(*LastPrize()); }

void JackpotWinCodeSubPage::Activate(const Param& param) {
  JackpotSubPage::Activate(param);
  const LastJackpotTourPrizeData* last = LastPrize();
  if (!last) return;
  // Kept for Close, which runs later, when the model may hold another prize or none.
  tourId = last->tourId;
  wasClosed = false;
  const JackpotPrize* known = JackpotPrizesContainer::Find(last->prizeType);
  icon->Host()->SetActive(known);
  if (known) icon->SetPictureName(known->icon);
  std::string name = NameOfPrize(*last);
  prize->SetText(name);
  words->SetText(last->owner ? Upper(Format(Term("JackpotWinnerWon"), name)) : Term("JackpotOthersWon"));
  winner->SetActive(last->owner);
  cups->Init(RegistersEnd(last->winCode));
  // One cup for each digit, from firstRegister up to but not including the code's end.
  for (int reg = firstRegister; reg < RegistersEnd(last->winCode); ++reg)
    cups->Add(reg, DigitAt(last->winCode, reg), false);
  if (motion) motion->Play("show");
}

// A casino that doesn't hear it keeps nobody on the page.
bool JackpotWinCodeSubPage::Close() {
  // Only the first call since Activate reports the prize and returns true. Later ones change
  // nothing and return false, which tells the caller that the player is still here and wants to
  // leave.
  if (std::exchange(wasClosed, true)) return false;
  NeedController<JackpotController>()->RequestMarkPrizeViewed(tourId, WhileAlive(this, [this] { NeedUpdate.Raise(); }));
  return true;
}
void JackpotWinCodeSubPage::OnDone() {
  // The first press reports the result as viewed, and the answer brings the next state. A second
  // press leaves for the game selector without waiting.
  if (!Close()) OpenPage(PageId::GameSelector);
}

// ---- the page

void JackpotPage::OnStart() {
  // The order found here is the order of preference, as GetSuitablePage takes the first that
  // suits.
  for (JackpotSubPage* one : GetAllBelow<JackpotSubPage>()) {
    states.push_back(one);
    one->NeedUpdate.Subscribe(this, &JackpotPage::Refresh);
  }
  EventBusController::On<JackpotBackButtonClickedEvent>().Subscribe(this, &JackpotPage::OnBack);
  IPlayer::Changed.Subscribe(this, [this] {
    if (!isActive) return;
    // What is open belongs to the previous player, so it closes before anything is asked for the
    // new one.
    for (const auto& one : subPages)
      if (one) one->Deactivate();
    if (IsDemo()) OpenPage(PageId::GameSelector);
    else loadingContent->Ask([this] { Refresh(); });
  });
}

void JackpotPage::Activate(const Param& param) {
  if (IsDemo()) return OpenPage(PageId::GameSelector);
  if (!JackpotController::IsOn()) return LeaveClosedPage();
  nothing->SetActive(false);
  // Lets the first news with contents, and only that, close the page if there is nothing to show.
  isOpening = true;
  loadingContent->Ask([this] { Refresh(); });
  DefaultPage::Activate(param);
}

void JackpotPage::Refresh() {
  // A refresh replaces the one still waiting, so two chains of repeated requests never run side by
  // side.
  again.Kill();
  if (auto* controller = GetController<JackpotController>())
    controller->RequestData(WhileAlive(this, [this](bool came) { OnNews(came); }));
}

JackpotSubPage* JackpotPage::GetSuitablePage() const {
  auto found = std::ranges::find_if(states, [](const auto& one) { return one && one->IsSuitable(); });
  return found == states.end() ? nullptr : found->Get();
}

// What is known already shows at once. The rest comes with the news.
ISubPage* JackpotPage::TryActivateMainSubPage() {
  JackpotSubPage* next = GetSuitablePage();
  return next ? TryActivateSubPage(next->SubPage()) : nullptr;
}

void JackpotPage::OnNews(bool came) {
  if (!isActive) return;
  came ? loadingContent->Arrive() : loadingContent->Fail();
  if (!loadingContent->HasContents()) return;  // what was known before may be old
  JackpotSubPage* next = GetSuitablePage();
  // An active sub-page that isn't a state of the lottery, such as the rules, counts as reading and
  // isn't replaced.
  bool isReading = std::ranges::any_of(
      subPages, [](const auto& one) { return one && one->IsActive() && !dynamic_cast<JackpotSubPage*>(one.Get()); });
  // Who is here already isn't sent away, as in the middle of a draw.
  if (std::exchange(isOpening, false) && !next && !isReading) return LeaveClosedPage();
  nothing->SetActive(!next);
  // Without a suitable state the page keeps asking unless the status is "HIDDEN". The progress
  // state always calls itself over, so the page goes on asking while it shows.
  AskAgain(next ? next->IsOver() : Model().JackpotStatus != "HIDDEN");
  auto* navigator = GetController<IPageNavigator>();
  // A state that is already open stays as it is, unless it says it is outdated.
  if (isReading || (next && next->IsActive() && !next->IsOutdated())) return;
  // An outdated one has to close first, so that the activation below begins it anew.
  if (next && next->IsActive()) next->Deactivate();
  if (next && navigator) return void(navigator->TryActivateSubPage(next->SubPage()));
  for (const auto& one : subPages)
    if (one) one->Deactivate();
}

// The moment for something new has passed, and the casino hasn't said yet what it is.
void JackpotPage::AskAgain(bool isLate) {
  // Late answers in a row wait 2, 4, 8, 16 and then 30 seconds each. The first one in time puts
  // the pause back to 1.
  pause = isLate ? std::min(30.0f, 2 * pause) : 1;
  if (!isLate) return;
  again = CallLater(
      this, pause,
      [this] {
        if (isActive) Refresh();
      },
      TweenClock::Real);
}

// The arrow leads from the rules back to the lottery, and away from a result only once the casino knows that it was
// seen.
void JackpotPage::OnBack(const JackpotBackButtonClickedEvent& event) {
  if (!isActive) return;
  for (const auto& one : subPages) {
    if (!one || !one->IsActive()) continue;
    // The first arrow on a result goes into Close and is used up. On the next one Close returns
    // false, and the line below leaves the event to the usual way back.
    if (auto* result = dynamic_cast<JackpotWinCodeSubPage*>(one.Get()); result && result->Close())
      return event.AssignUseBackLogicFunc(false);
    // From any other state of the lottery the arrow keeps its usual meaning. Only a sub-page like
    // the rules goes on to the return below.
    if (dynamic_cast<JackpotSubPage*>(one.Get())) return;
  }
  JackpotSubPage* next = GetSuitablePage();
  auto* navigator = GetController<IPageNavigator>();
  if (!next || !navigator || !navigator->TryActivateSubPage(next->SubPage())) return;
  event.AssignUseBackLogicFunc(false);
  // OnNews changes no sub-page while the player is reading, so the state is brought up to date on
  // the way back.
  Refresh();
}

}  // namespace features::jackpots
