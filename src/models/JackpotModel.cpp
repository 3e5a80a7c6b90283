/*
 * Turns answers about the lottery into the state that the screens read. Parse sends each route to
 * its own step and raises ModelUpdated once if that step reports news. Progress needs the tour and
 * the status besides its own data, so AssignProgress works out what it can, and UpdateModel
 * repeats it later.
 */
#include "models/JackpotModel.h"

#include "core/time/DateTimeExtensions.h"
#include "models/jackpot/JackpotTourHelper.h"

namespace models {

void JackpotModel::Parse(const ReqEvtArgs& args, const RequestInfo&) {
  // A refusal says nothing about the lottery.
  if (!args.IsSuccessResponse()) return;
  bool changed = false;
  if (args.route == statusRoute) {
    changed = TakeStatus(args.parsedContent);
  } else if (args.route == drawRoute) {
    changed = AssignTourRaffleData(ReadRecord<JackpotTourRaffleData>(args.parsedContent));
  } else if (args.route == progressRoute) {
    auto data = ReadRecord<JackpotProgressData>(args.parsedContent);
    // Compared before the new data is stored, or the two would always be equal.
    changed = ProgressData != data;
    AssignProgress(data);
    ProgressData = data;
  }
  if (changed) ModelUpdated.Raise();
}

bool JackpotModel::TakeStatus(const Json& body) {
  auto data = ReadRecord<JackpotStatusData>(body);
  bool changed = StatusData != data;
  // The start date and the status text are derived from the data, so they are renewed only when it
  // differs.
  if (changed) {
    JackpotStartDate = GetTimeSince1970(std::string_view(data.jackpotStartDate));
    JackpotStatus = data.jackpotStatus;
  }
  StatusData = std::move(data);
  return changed;
}

bool JackpotModel::AssignTourRaffleData(std::optional<JackpotTourRaffleData> data) {
  // Nothing given clears the held draw and returns false; a draw that is given returns true, even
  // if it is the same as before.
  TourRaffleData = std::move(data);
  if (!TourRaffleData) return false;
  if (const std::string& start = TourRaffleData->startFirstPhase; !start.empty())
    JackpotTourFirstPhaseDate = GetTimeSince1970(std::string_view(start));
  return true;
}

void JackpotModel::AssignProgressData(const JackpotProgressData& data, bool requireUpdate) {
  if (ProgressData != data) AssignProgress(data);
  ProgressData = data;
  // The caller alone decides whether listeners hear of it, whether or not the data changed.
  if (requireUpdate) ModelUpdated.Raise();
}

void JackpotModel::AssignProgress(const JackpotProgressData& data) {
  if (!JackpotTourHelper::Instance()) return;
  const JackpotTourStatus* tour = GetCurrentTour();
  // A tour without a bet sum would mean a division by zero; the former progress stays then.
  if (tour && tour->progressBetSum > 0) Progress01 = static_cast<float>(data.progress / tour->progressBetSum);
  // Both factors count: a multiplier of 2 in a status with a tour multiplier of 3 gives 6.
  if (StatusData) MultiplierTickets = data.multiplier * StatusData->tourMultiplier;
}

const JackpotTourStatus* JackpotModel::GetCurrentTour() const {
  auto* helper = JackpotTourHelper::Instance();
  return helper && StatusData ? helper->GetCurrentTour(StatusData->jackpotTours) : nullptr;
}

const JackpotTourStatus* JackpotModel::GetLastFinishedTour() const {
  auto* helper = JackpotTourHelper::Instance();
  return helper && StatusData ? helper->GetLastFinishedTour(StatusData->jackpotTours) : nullptr;
}

void JackpotModel::ResetModel() {
  if (StatusData) StatusData->lastTourPrize.reset();  // it also says whether this player won, and has seen it
  if (JackpotStatus == "HIDDEN") {                    // perhaps only from the last one: the next player's is asked
    JackpotStatus.clear();
    StatusData.reset();
  }
  // What belongs to the player goes back to its starting values, while the status of the lottery
  // stays unless it was hidden.
  ProgressData.reset();
  Progress01 = -1;
  MultiplierTickets = 1;
  TotalTickets = 0;
  ModelUpdated.Raise();
}

void JackpotModel::UpdateModel() {
  // Progress may have come before the status or the helper, when it couldn't be worked out in
  // full.
  if (ProgressData) AssignProgress(*ProgressData);
  ModelUpdated.Raise();
}

}  // namespace models
