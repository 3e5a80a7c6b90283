/*
 * Takes the casino's answers into the state of the current spin and raises events for the win and
 * the free spins left. An answer is read into a record of its own before a field is touched, so
 * one without a result leaves the former spin in place.
 */
#include "slots/game/SlotDataStorage.h"

#include <fmt/format.h>

#include "core/Analytic.h"
#include "engine/base/Decimal.h"
#include "engine/base/Log.h"
#include "play/records/Output.h"

namespace slots {

bool SlotDataStorage::SetPlayResponse(const Json& response, bool isOwn) {
  Json output = play::OutputOf(response);
  if (output.IsNull()) {
    MQLogger::LogError("the answer of a game has no result");
    return false;
  }
  auto read = std::make_shared<PlayResult>(ReadRecord<PlayResult>(response));
  read->Output = std::move(output);
  if (response["hasGap"].Bool()) read->Output.Set("hasGap", true);  // see `ResultReader::Read`
  // An answer without a bet keeps the price that was set before.
  if (read->BetAmount > 0) price = read->BetAmount;
  if (isOwn && !IsEmptyInput(read->Input)) input = read->Input;
  playResponse = std::move(read);
  return true;
}

void SlotDataStorage::SetWin(Decimal value, bool isSeen) {
  // Set first, because `SlotGame::OnWinChanged` reads it during the event.
  isWinSeen = isSeen;
  WinChanged.Raise(win = value);
}
void SlotDataStorage::SetFsAmount(int value) { FsAmountChanged.Raise(fsAmount = value); }

void SlotDataStorage::SetInput(const Json& value) {
  // Only the report depends on these numbers: if both inputs read as 0 none is sent, yet a new one
  // that isn't null is still stored.
  int previous = ToIntOrDefault(input), next = ToIntOrDefault(value);
  if (previous != next) {
    Analytic::Send({"mq_input_changed", {{"lastInput", previous}, {"newInput", next}}});
    MQLogger::Log(fmt::format("SlotDataStorage: Current input {}, new input {}", previous, next));
  }
  if (!value.IsNull()) input = value;
}

bool SlotDataStorage::IsEmptyInput(const Json& value) {
  return value.IsNull() || (value.IsText() && value.Text().find_first_not_of(" \t\r\n") == std::string::npos);
}

int SlotDataStorage::ToIntOrDefault(const Json& value) {
  if (value.IsText() && value.Text().find_first_of(".eE") != std::string::npos) return 0;  // digits only
  long long number = value.Int();
  // A number beyond the range of int counts as 0; a plain cast would turn 4294967297 into 1.
  return number == static_cast<int>(number) ? static_cast<int>(number) : 0;
}

}  // namespace slots
