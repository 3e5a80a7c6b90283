#include "slots/game/ReplayQueue.h"

#include "engine/base/Log.h"

namespace slots {
namespace {

std::string Envelope(const ReplayData& data, const Json& output) {
  return Json::Object(
             {{"betAmount", data.BetAmount}, {"input", data.Input}, {"playPrize", data.PlayPrize}, {"output", output}})
      .Write();
}

}  // namespace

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
    spins.push_back(Envelope(data, *output));
    for (const Json& one : more.Items()) spins.push_back(Envelope(data, one));
  }
}

std::optional<std::string> ReplayQueue::Next() {
  if (spins.empty()) return {};
  std::string next = std::move(spins.front());
  spins.pop_front();
  return next;
}

}  // namespace slots
