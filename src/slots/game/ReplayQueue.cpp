#include "slots/game/ReplayQueue.h"

#include <sstream>

#include "engine/base/Log.h"
#include "play/records/PlayResult.h"
#include "play/records/RunningTotal.h"

namespace slots {

void ReplayQueue::Clear() {
  current.reset();
  spins.clear();
}

bool ReplayQueue::IsFor(const ReplayData& data) const {
  return current && current->Input == data.Input && current->Output == data.Output &&
         current->BetAmount == data.BetAmount;
}

void ReplayQueue::Load(const ReplayData& data) {
  current = data;
  spins.clear();
  std::string text = data.Output.IsText() ? data.Output.Text() : data.Output.Write();
  // The recording is a JSON text inside a text; older ones are the text itself.
  auto whole = Json::Parse(text);
  if (whole && whole->IsText()) whole = Json::Parse(text = whole->Text());
  if (whole && whole->IsObject()) Add(std::move(*whole));  // it may be written over several lines
  else {
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);)
      if (auto output = Json::Parse(line); output && output->IsObject()) Add(std::move(*output));
  }
  if (spins.empty()) return MQLogger::LogWarning("SlotGame JsonReaderException: the replay is no JSON text");
  ShareOutPrize();
}

void ReplayQueue::Add(Json output) {
  Json more = output["fs"];  // the free spins that followed
  output.Remove("fs");
  spins.push_back({std::move(output)});
  for (const Json& one : more.Items()) spins.push_back({one});
}

void ReplayQueue::ShareOutPrize() {
  std::vector<Decimal> sums;
  for (const Spin& spin : spins) sums.push_back(ReadValue<Decimal>(spin.output["cumul_win"]));
  const std::vector<Decimal> prizes = RunningTotal::PrizesOf(sums, current->PlayPrize);
  for (size_t i = 0; i < spins.size(); ++i) spins[i].prize = prizes[i];
}

std::optional<Json> ReplayQueue::Next() {
  if (spins.empty()) return {};
  Spin spin = std::move(spins.front());
  spins.pop_front();
  return play::PlayResult{current->BetAmount, current->Input, std::move(spin.output), spin.prize, false}.Written();
}

}  // namespace slots
