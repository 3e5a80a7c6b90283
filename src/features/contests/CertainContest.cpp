#include "features/contests/CertainContest.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "features/contests/ContestRequests.h"
#include "features/vip/VipDoor.h"
#include "features/vip/VipLooks.h"
#include "services/text/NumberFormatHelper.h"
#include "services/text/TimeLib.h"
#include "services/theme/ColorThemeManager.h"

namespace features::contests {
namespace {

const Component::Known<CertainContest> known;
const Component::Known<LeaderBoardContestRow> row;
constexpr size_t mostRows = 100;
constexpr int lastPlaceInSight = 5;
constexpr float refreshes = 10, pinnedHeight = 84;
constexpr double day = 86400;

const ContestPrize* PrizeAt(const CurrentContestData& data, int place) {
  auto found = data.prizes.find(place);
  return found == data.prizes.end() ? nullptr : &found->second;
}

void Write(const PageDialog& dialog, const char* name, const std::string& text) {
  dialog.Plate()->NeedChild(name)->Need<Text>()->SetText(text);
}

}  // namespace

// ---- a place

void LeaderBoardContestRow::OnCreate() {
  prizeButton->Clicked.Subscribe(this, &LeaderBoardContestRow::OnClickPrize);
  faceButton->Clicked.Subscribe(this, &LeaderBoardContestRow::OnClickAvatarButton);
}

void LeaderBoardContestRow::OnClickPrize() {
  if (auto* contest = GetInParents<CertainContest>()) contest->ShowPrize(shownPlace, prize->Host()->WorldCenter());
}

void LeaderBoardContestRow::OnClickAvatarButton() {
  if (auto* contest = GetInParents<CertainContest>()) contest->ShowAvatar(shownPlace, face->Host()->WorldCenter());
}

void LeaderBoardContestRow::Set(int place, const Scoreboard& entry, const ContestPrize* won, std::optional<Color> own) {
  shownPlace = place;
  const AvatarSettingsData& player = entry.avatarSettingsData;
  baget->Set(place, won != nullptr);
  name->SetText(player.FirstName + " " + player.SecondName);
  score->SetText(entry.score == 0 ? "-" : AmountText(Decimal(entry.score)));
  if (player.Avatar) face->SetFromData(player);
  else face->SetAvatarNull("avatars/nobody");
  prize->Set(won);
  mine->Host()->SetActive(own.has_value());
  if (own) mine->SetColor(*own);
}

// ---- the contest

void CertainContest::OnStart() {
  timer->InitTimer(5);
  timer->TimerCompleted.Subscribe(this, &CertainContest::OnTimeEnd);
  if (auto* themes = GetController<ColorThemeManager>())
    themes->ColorThemeChange.Subscribe(this, &CertainContest::Dress);
  IPlayer::Changed.Subscribe(this, [this] {
    next.Kill();
    board->Show(0, {});  // its rows read the data, also out of sight
    own->Host()->SetActive(false);
    currentData.reset();
  });
}

void CertainContest::Deactivate() {
  InnerSubPage::Deactivate();
  next.Kill();
  fresh.LetGo();
  timer->KillTimer();
  countsTo = {};
}

void CertainContest::Set(CurrentContestData data, CertainContestType shown) {
  next.Kill();
  fresh.LetGo();
  currentData = std::move(data);
  type = shown;
  if (type == CertainContestType::PresetContests && ServerNowLocal() >= currentData->DateEnd)
    type = CertainContestType::Archive;
  bool isPast = type == CertainContestType::Archive;
  VipStatus status = isPast ? VipStatus::None : ShownStatus(currentData->VipStatuses);
  description->SetText(currentData->Description + "\n");  // whose last line stands clear of where it fades
  icon->Show(currentData->IconUrl);
  icon->SetGrey(isPast);
  emblem->Host()->SetActive(status != VipStatus::None);
  if (status != VipStatus::None) emblem->SetPictureName(EmblemOf(status));
  ShowTime();
  Dress();
  board->ScrollToTop();
  if (!isPast) next = CallLater(this, refreshes, [this] { Refresh(); }, TweenClock::Real);
  if (shown == CertainContestType::PresetContests) TellSeen();
}

// With each answer about one that runs or is announced.
void CertainContest::TellSeen() const {
  Analytic::Send({"mq_contest_open_prizeInfo", {{{"ID_Contest", currentData->Id}}}});
}

// The board goes on moving after a question that failed, too.
void CertainContest::Refresh() {
  std::string contest = "/" + std::to_string(currentData->Id);
  Request request = Quietly(ContestRequests::PostContestsUrlPart(contest));
  fresh.Ask(request, [this](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) {
      currentData = ReadRecord<CurrentContestData>(answer.parsedContent);
      if (type == CertainContestType::PresetContests) TellSeen();
    }
    ShowTime();
    ShowBoard();
    // How it has ended must be known; then it stays so.
    if (type == CertainContestType::PresetContests || !answer.IsSuccessResponse())
      next = CallLater(this, refreshes, [this] { Refresh(); }, TweenClock::Real);
  });
}

void CertainContest::OnTimeEnd() {
  if (!currentData) return;
  if (ServerNowLocal() < currentData->DateEnd) return ShowTime();  // it has only begun
  Set(*currentData, CertainContestType::Archive);
  next = CallLater(this, 1, [this] { Refresh(); }, TweenClock::Real);  // in this second others may still play
}

void CertainContest::Dress() {
  if (!currentData) return;
  bool isPast = type == CertainContestType::Archive;
  const ContestLook& look = LookOf(ShownStatus(currentData->VipStatuses), isPast);
  ShowTitle(title, currentData->Title, look.Now().title);
  backdrop->SetColor(look.Now().backdrop);
  for (Image* frame : frames) {
    frame->SetEnabled(look.frame.has_value());
    if (look.frame) frame->SetColor(*look.frame);
  }
  ShowBoard();  // the player's own row
}

void CertainContest::ShowTime() {
  bool isPast = type == CertainContestType::Archive, hasStarted = ServerNowLocal() >= currentData->DateStart;
  DateTime target = isPast || hasStarted ? currentData->DateEnd : currentData->DateStart;
  bool counts = !isPast && (target - ServerNowLocal()).TotalSeconds() <= day;
  caption->SetTerm(isPast       ? "g_Contests_Past_1"
                   : hasStarted ? counts ? "g_Contests_Upcoming_2" : "g_Contests_Upcoming_10"
                   : counts     ? "g_Contests_Upcoming_1"
                                : "g_Contests_Upcoming_9");
  date->Host()->SetActive(!counts);
  date->SetText(DayAndMonth(target));
  timer->SetActive(counts);
  if (!counts) return timer->KillTimer();
  if (std::exchange(countsTo, target) != target) timer->SetDigitalTimer(target);
}

// ---- the board

const Scoreboard* CertainContest::EntryAt(int place) const {
  for (const auto* entries : {&currentData->scoreboard, &currentData->scoreboardCurrentUser})
    if (auto found = entries->find(place); found != entries->end()) return &found->second;
  return nullptr;
}

void CertainContest::ShowRow(LeaderBoardContestRow& row, int place, const Scoreboard& entry) {
  bool isMine = currentData->scoreboardCurrentUser.contains(place);
  bool isPast = type == CertainContestType::Archive;
  const ContestColors& colors = LookOf(ShownStatus(currentData->VipStatuses), isPast).Now();
  row.Set(place, entry, PrizeAt(*currentData, place), isMine ? std::optional(colors.mine) : std::nullopt);
}

void CertainContest::ShowBoard() {
  places.clear();
  for (const auto& [place, entry] : currentData->scoreboard)
    if (places.size() < mostRows) places.push_back(place);
  board->Show(places.size(), [this](Object& row, int index) {
    int place = places[index];
    ShowRow(*row.Get<LeaderBoardContestRow>(), place, *EntryAt(place));
  });
  board->ShowNote(places.empty() ? RecycledList::Note::Empty : RecycledList::Note::None);
  const auto& mine = currentData->scoreboardCurrentUser;
  bool isPinned = !mine.empty() && mine.begin()->first > lastPlaceInSight;
  own->Host()->SetActive(isPinned);
  boardHolder->SetOffsets({boardHolder->OffsetMin().x, isPinned ? pinnedHeight : 0}, boardHolder->OffsetMax());
  if (isPinned) ShowRow(*own, mine.begin()->first, mine.begin()->second);
}

void CertainContest::ShowPrize(int place, Vec2 from) {
  const ContestPrize* prize = PrizeAt(*currentData, place);
  if (!prize) return;
  Write(*prizePopup, "Name", prize->Title);
  Write(*prizePopup, "Text", prize->Description);
  Write(*prizePopup, "Amount", PrizeAmount(prize->Amount, prize->PrizeType));
  prizePopup->Plate()->NeedChild("Picture")->Need<RemotePicture>()->Show(prize->ImageUrl);
  prizePopup->Show(from);
  Analytic::Send({"mq_contest_open_prizeInfo",
                  {{{"ID_Contest", currentData->Id}, {"type_Contest", type}, {"prize_name", prize->Title}}}});
}

void CertainContest::ShowAvatar(int place, Vec2 from) {
  const Scoreboard* entry = EntryAt(place);
  if (!entry) return;
  const AvatarSettingsData& player = entry->avatarSettingsData;
  auto* face = avatarPopup->Plate()->NeedChild("Face")->Get<ViewPersonal>();
  if (player.Avatar) face->SetFromData(player);
  else face->SetAvatarNull("avatars/nobody");
  Write(*avatarPopup, "Name", player.FirstName + " " + player.SecondName);
  avatarPopup->Show(from);
}

}  // namespace features::contests
