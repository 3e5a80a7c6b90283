#include "slots/rules/FreeSpinTable.h"

namespace slots {
namespace {
const Component::Known<FreeSpinTable> known("FreeSpinTable");
}

void FreeSpinTable::OnCreate() {
  if (!game) return;
  for (const auto& [count, spins] : game->scatter["spins"].Entries()) {
    Json texts = Json::Object({{"Count:Text.text", "× " + count}, {"Spins:Text.text", spins.Text()}});
    Json with = Json::Object({{"game", game->id}});
    Template::FromJson(
        Json::Object({{"from", card}, {"with", std::move(with)}, {"name", count}, {"set", std::move(texts)}}))
        .Build(Host());
  }
}

}  // namespace slots
