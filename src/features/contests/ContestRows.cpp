#include "features/contests/ContestRows.h"

#include "engine/data/Localization.h"
#include "features/contests/ContestRootPage.h"
#include "features/vip/VipDoor.h"
#include "features/vip/VipLooks.h"
#include "services/text/NumberFormatHelper.h"
#include "services/text/TimeLib.h"

namespace features::contests {
namespace {

const Component::Known<PresetContestBillet> present;
const Component::Known<PastContestBillet> past;
const Component::Known<BagetsContainer> baget;
const Component::Known<ContestPrizeAmount> prizeAmount;
const Component::Known<TrophiesContestRow> trophy;

}  // namespace

std::string PlaceText(const SmallContestData& contest) {
  const Localization& words = Localization::Instance();
  if (contest.place < 1) return words.GetTranslation(contest.participate ? "ContestsNoPrizePlace" : "ContestsNoPlace");
  return Format(words.GetTranslation("ContestsPlace"), AmountText(Decimal(contest.place)),
                AmountText(Decimal(contest.points)));
}

// ---- present

void PresetContestBillet::OnCreate() {
  join->Clicked.Subscribe(this, &PresetContestBillet::OnClick);
  open->Clicked.Subscribe(this, &PresetContestBillet::OnClick);
  dayCount->Completed.Subscribe(this, &PresetContestBillet::ShowTime);
}

void PresetContestBillet::OnClick() {
  if (auto* page = GetInParents<ContestRootPage>(); page && currentData) page->OnClickCome(*currentData);
}

void PresetContestBillet::Set(const SmallContestData& contest) {
  currentData = contest;
  VipStatus status = ShownStatus(contest.VipStatuses);
  OnTheme();
  emblem->Host()->SetActive(status != VipStatus::None);
  if (status != VipStatus::None) emblem->SetPictureName(EmblemOf(status));
  title->SetText(contest.Title);
  icon->Show(contest.IconUrl);
  open->SetInteractable(contest.participate);
  ShowTime();
}

void PresetContestBillet::OnTheme() {
  if (!currentData) return;
  const ContestColors& colors = LookOf(ShownStatus(currentData->VipStatuses)).Now();
  card->SetGradient(colors.card[0], colors.card[1], true);
  title->SetColor(colors.text);
  place->SetColor(colors.text);
}

void PresetContestBillet::ShowTime() {
  bool isOver = ServerNowLocal() >= currentData->DateEnd, hasStarted = ServerNowLocal() >= currentData->DateStart;
  caption->SetTerm(isOver ? "ContestsOver" : hasStarted ? "ContestsEndsIn" : "ContestsStartsIn");
  if (isOver) dayCount->Hide();
  else dayCount->Show(hasStarted ? currentData->DateEnd : currentData->DateStart);
  ShowState();
}

void PresetContestBillet::ShowState() {
  bool hasStarted = ServerNowLocal() >= currentData->DateStart, isOver = ServerNowLocal() >= currentData->DateEnd;
  join->Host()->SetActive(!currentData->participate && !isOver);
  joined->Host()->SetActive(currentData->participate || (hasStarted && !isOver));
  joined->SetTerm(currentData->participate ? "ContestsJoined" : "ContestsRuns");
  place->Host()->SetActive(currentData->participate && hasStarted && currentData->place >= 1);
  place->SetText(PlaceText(*currentData));
}

// ---- past

void PastContestBillet::OnCreate() { Ref(Get<Button>())->Clicked.Subscribe(this, &PastContestBillet::OnClick); }

void PastContestBillet::OnClick() {
  if (auto* page = GetInParents<ContestRootPage>(); page && currentData) page->OnClickComeArchive(*currentData);
}

void PastContestBillet::Set(const SmallContestData& contest) {
  currentData = contest;
  title->SetText(contest.Title);
  date->SetText(DayAndMonth(contest.DateEnd));
  place->SetText(PlaceText(contest));
  icon->Show(contest.IconUrl);
  icon->SetGrey(true);
}

// ---- prizes

void BagetsContainer::Set(long long place, bool hasPrize) {
  constexpr const char* colors[][2] = {
      {"#7A6A9E", "#54467A"}, {"#FFF0A8", "#E08A0B"}, {"#F4F7FF", "#8E9BB5"}, {"#F0B890", "#A85F32"}};
  const auto& [top, bottom] = colors[hasPrize ? std::clamp(place, 1LL, 3LL) : 0];
  plate->SetGradient(Color::Parse(top), Color::Parse(bottom));
  number->SetText(std::to_string(place));
  number->SetColor(Color::Parse(hasPrize ? "#2B0F57" : "#FFFFFF"));
  // It grows with the place.
  constexpr float rims = 14;
  if (leastWidth < 0) leastWidth = Host()->Rect().size.x;
  Host()->SetRectSize({std::max(leastWidth, number->PreferredWidth() + rims), Host()->Rect().size.y});
}

void ContestPrizeAmount::Set(const ContestPrize* prize) {
  Host()->SetActive(prize != nullptr);
  if (!prize) return;
  picture->Show(prize->ImageUrl);
  std::string text = PrizeAmount(prize->Amount, prize->PrizeType);
  amount->SetText(text);
  amount->Host()->SetActive(!text.empty());
}

void TrophiesContestRow::Set(const ContestTrophies& trophy) {
  baget->Set(trophy.PlaceContest, true);
  date->SetText(trophy.Date.Text("dd.MM.yyyy HH:mm"));
  contest->SetText(trophy.NameContest);
  prizeName->SetText(trophy.Prize.Title);
  prize->Set(&trophy.Prize);
}

}  // namespace features::contests
