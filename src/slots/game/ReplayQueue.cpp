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
  // The recording is a JSON text inside a text; older ones are the lines themselves.
  if (auto inner = Json::Parse(text); inner && inner->IsText()) text = inner->Text();
  else if (!inner && text.find('\n') == std::string::npos)
    MQLogger::LogWarning("SlotGame JsonReaderException: the replay is no JSON text");

  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) {
    auto output = Json::Parse(line);
    if (!output || !output->IsObject()) continue;
    Json more = (*output)["fs"];  // the free spins that followed
    output->Remove("fs");
    spins.push_back(std::move(*output));
    for (const Json& one : more.Items()) spins.push_back(one);
  }
}

// What was paid for all of them comes with the last.
std::optional<std::string> ReplayQueue::Next() {
  if (spins.empty()) return {};
  Json output = std::move(spins.front());
  spins.pop_front();
  return Json::Object({{"betAmount", current->BetAmount},
                       {"input", current->Input},
                       {"playPrize", spins.empty() ? current->PlayPrize : Decimal()},
                       {"output", std::move(output)}})
      .Write();
}

}  // namespace slots
