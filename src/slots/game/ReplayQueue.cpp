#include "slots/game/ReplayQueue.h"

#include "engine/base/Log.h"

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

// The recording has one prize for all of its spins. Their sums, which go on from the first or begin anew behind it,
// tell what each has won if they come to that prize; else it comes with the last.
void ReplayQueue::ShareOutPrize() {
  auto sumOf = [](const Spin& spin) { return ReadValue<Decimal>(spin.output["cumul_win"]); };
  const Decimal first = sumOf(spins.front()), last = sumOf(spins.back());
  const bool beginsAnew = spins.size() > 1 && first + last == current->PlayPrize;
  Decimal left = current->PlayPrize, before = 0;
  if (beginsAnew || last == left)
    for (Spin& spin : spins) {
      const Decimal sum = sumOf(spin);
      left -= spin.prize = std::clamp<Decimal>(sum - before, 0, left);
      before = beginsAnew && &spin == &spins.front() ? 0 : std::max(before, sum);
    }
  spins.back().prize += left;
}

std::optional<std::string> ReplayQueue::Next() {
  if (spins.empty()) return {};
  Spin spin = std::move(spins.front());
  spins.pop_front();
  return Json::Object({{"betAmount", current->BetAmount},
                       {"input", current->Input},
                       {"playPrize", spin.prize},
                       {"output", std::move(spin.output)}})
      .Write();
}

}  // namespace slots
