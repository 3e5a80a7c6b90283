#pragma once
#include <optional>
#include <string>

#include "engine/base/DateTime.h"
#include "models/IParsable.h"
#include "models/jackpot/JackpotTourRaffleData.h"

namespace models {

// The jackpot lottery: its tours, the draw that runs, and the player's way to the next code.
class JackpotModel : public Owner, public IParsable {
 public:
  static constexpr Route statusRoute{"JackpotStatus", "/api/v3/jackpot/status"};
  static constexpr Route progressRoute{"JackpotProgress", "/api/v3/jackpot/progress"};
  static constexpr Route drawRoute{"JackpotTourRaffle", "/api/v3/jackpot/tour-raffle"};

  std::optional<JackpotStatusData> StatusData;  // as the two below: absent until the casino told it
  std::optional<JackpotProgressData> ProgressData;
  std::optional<JackpotTourRaffleData> TourRaffleData;
  std::string JackpotStatus;
  DateTime JackpotStartDate, JackpotTourFirstPhaseDate;  // local
  int MultiplierTickets = 1;
  int TotalTickets = 0;   // codes of the player, as last counted
  float Progress01 = -1;  // to the next code; can exceed 1; -1 while unknown

  float WidgetWinAmount() const { return StatusData ? StatusData->widgetWinAmount : 0; }
  float WidgetWinAmountSlot() const { return StatusData ? StatusData->widgetWinAmountSlot : 0; }
  const JackpotTourStatus* GetCurrentTour() const;
  const JackpotTourStatus* GetLastFinishedTour() const;

  bool AssignTourRaffleData(std::optional<JackpotTourRaffleData> data);  // true: listeners should hear of it
  void AssignProgressData(const JackpotProgressData& data, bool requireUpdate);
  void UpdateTickets(int count) { TotalTickets = count; }

  void Parse(const ReqEvtArgs& args, const RequestInfo& requestInfo) override;
  void UpdateModel() override;
  void ResetModel() override;
  void ResetAllListeners() override { ModelUpdated.Clear(); }

 private:
  bool TakeStatus(const Json& body);
  void AssignProgress(const JackpotProgressData& data);
};

}  // namespace models
