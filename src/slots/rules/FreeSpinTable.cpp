#include "slots/rules/FreeSpinTable.h"

namespace slots {
namespace {
const Component::Known<FreeSpinTable> known;
}

void FreeSpinTable::OnCreate() {
  if (!game) return;
  const auto& all = game->Spins();
  for (auto first = all.begin(), next = first; first != all.end(); first = next) {
    while (next != all.end() && next->second == first->second) ++next;  // the same for several numbers: one card
    const auto& [count, spins] = *first;
    std::string last = std::prev(next)->first;
    Json texts = Json::Object({{"Count:Text.text", "× " + count +
                                                       (last == count       ? ""
                                                        : next == all.end() ? "+"
                                                                            : "–" + last)},
                               {"Spins:Text.text", spins.Text()}});
    Json with = Json::Object({{"game", game->id}});
    Template::FromJson(
        Json::Object({{"from", card}, {"with", std::move(with)}, {"name", count}, {"set", std::move(texts)}}))
        .Build(Host());
  }
}

}  // namespace slots
