/*
 * Takes pages of achievements from answers and joins them into two lists, one of all and one of
 * those received. Parse picks the list and its matching page fields, and UpdatePageData puts the
 * page in its place before the event is raised.
 */
#include "models/AchievementsModel.h"

namespace models {

void AchievementsModel::Parse(const ReqEvtArgs& args, const RequestInfo&) {
  if (args.route == prizeRoute && args.IsSuccessResponse() && args.parsedContent.Has("newBonusAvailable"))
    NewPrizeDataUpdated.Raise(args.parsedContent["newBonusAvailable"].Bool());
  if (args.route != pageRoute || !args.IsSuccessResponse()) return;

  auto data = ReadRecord<AchievementsData>(args.parsedContent);
  // Only the presence of the counts by year tells which of the two lists the answer belongs to.
  bool received = data.CountByYears.has_value();
  UpdatePageData(received ? ReceivedAchievements : Achievements, data);
  if (received) ReceivedByYears = *data.CountByYears;
  (received ? LoadedReceivedPageId : LoadedPageId) = data.PageId;
  (received ? HasNextReceivedPage : HasNextPage) = data.HasNext;
  (received ? ReceivedModelUpdated : ModelUpdated).Raise();
}

void AchievementsModel::UpdatePageData(std::vector<Achievement>& list, const AchievementsData& data) const {
  const auto& page = data.Achievements;
  size_t start = static_cast<size_t>(std::max(data.PageId, 0)) * static_cast<size_t>(PageItemsCount);
  start = std::min(start, list.size());  // pages between were never loaded
  if (page.empty()) return list.resize(start);
  // Pages count from 0: with 20 to a page, page 1 fills the places from 20 up to 40.
  size_t end = start + page.size();
  // A new one among those received moves all behind it on by a place: the pages that follow have to come anew.
  const auto before = std::span(list).subspan(start, std::min(page.size(), list.size() - start));
  const bool hasMoved = data.CountByYears && !std::ranges::equal(page, before, {}, &Achievement::ID, &Achievement::ID);
  // Grows the list so that the copy fits, or cuts off what lay behind a last or a shifted page.
  if (end > list.size() || !data.HasNext || hasMoved) list.resize(end);
  std::ranges::copy(page, list.begin() + static_cast<ptrdiff_t>(start));
}

void AchievementsModel::ResetModel() {
  // Assigns the base part alone, so the events keep their subscribers for the calls below.
  static_cast<LoadedAchievements&>(*this) = {};
  NewPrizeDataUpdated.Raise(false);
  ModelReset.Raise();
}

void AchievementsModel::ResetAllListeners() {
  ModelUpdated.Clear();
  ReceivedModelUpdated.Clear();
  NewPrizeDataUpdated.Clear();
  ModelReset.Clear();
}

}  // namespace models
