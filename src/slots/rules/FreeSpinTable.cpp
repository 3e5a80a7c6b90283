#include "slots/rules/FreeSpinTable.h"

#include <limits>

#include "engine/ui/Text.h"

namespace slots {
namespace {
const Component::Known<FreeSpinTable> known;
}

void FreeSpinTable::OnCreate() {
  if (!game || game->Spins().empty()) return;
  std::vector<std::pair<std::string, Json>> all = game->Spins();
  const std::string least = all.front().first;
  const long long toldUpTo = game->scatter["toldUpTo"].Int(std::numeric_limits<int>::max());
  std::erase_if(all, [&](const auto& one) { return std::stoll(one.first) > toldUpTo; });
  for (auto first = all.begin(), next = first; first != all.end(); first = next) {
    while (next != all.end() && next->second == first->second)
      ++next;  // several numbers that win the same share one card
    const auto& [count, spins] = *first;
    std::string last = std::prev(next)->first;
    AddCard(count + (last == count ? "" : next == all.end() ? "+" : "–" + last), spins.Text());
  }
  if (all.empty()) AddCard(least + "+", "");
}

void FreeSpinTable::AddCard(const std::string& count, const std::string& spins) {
  Json texts = Json::Object({{"Count:Text.text", "× " + count}, {"Spins:Text.text", spins}});
  Json with = Json::Object({{"game", game->id}});
  Object* made =
      Template::FromJson(
          Json::Object({{"from", card}, {"with", std::move(with)}, {"name", count}, {"set", std::move(texts)}}))
          .Build(Host());
  if (!spins.empty()) {
    auto* label = made->NeedChild("Label")->Need<Text>();
    label->SetTerm("Slot_Spins");
    label->SetParameters({spins});
    return;
  }
  Object* number = made->NeedChild("Spins");
  number->SetActive(false);
  made->SetRectSize(made->Size() - Vec2{0, number->Size().y});
  Host()->SetRectSize({Host()->Size().x, made->Size().y});
}

}  // namespace slots
