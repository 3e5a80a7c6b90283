#pragma once
#include <algorithm>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "support/SlotTable.h"

// A prepared answer ("vessomar/grand") that pays so much, with these keys of its "output" in place of its own.
inline std::string Changed(const std::string& name, Decimal paid, const std::string& keys = "{}") {
  size_t bar = name.find('/');
  Json all = *ReadDataFile("games/" + name.substr(0, bar) + "/answers" + name.substr(bar) + ".json");
  Json answer = all.IsArray() ? all[size_t(0)] : all, output = answer["output"];
  const Json changed = *Json::Parse(keys);
  for (const auto& [key, value] : changed.Entries()) output.Set(key, value);
  return answer.Set("playPrize", paid).Set("output", output.Set("cumul_win", paid)).Write();
}

// Whatever a player reads over the slot while a round is played, and each value that WIN has.
class Witness : public Component {
 public:
  SlotTable* table = nullptr;
  std::set<std::string> texts;
  std::vector<Decimal> wins;

  // One answer: the envelope, or only what its "output" holds, at a bet of 1.
  static Witness& Of(SlotTable& table, const std::string& answer) {
    Json sent = *Json::Parse(answer);
    if (!sent.Has("output")) sent = Json::Object({{"betAmount", 1}, {"output", sent}});
    table.casino->games->ForceAnswer(table.casino->game, sent);
    return OfNext(table);
  }
  static Witness& OfNext(SlotTable& table) {
    auto* one = Object::New("Witness", nullptr)->Add<Witness>();
    one->table = &table;
    EXPECT_TRUE(table.Round()) << table.road;
    one->SetEnabled(false);
    return *one;
  }

  void OnFrame() override {
    for (Text* one : table->game->GetAllBelow<Text>())
      if (IsSeen(*one)) texts.insert(one->GetText());
    if (Decimal win = table->game->DataStorage().Win(); wins.empty() || wins.back() != win) wins.push_back(win);
  }

  bool Reads(std::string_view part) const {
    return std::ranges::any_of(texts, [=](const std::string& one) { return one.find(part) != one.npos; });
  }
  bool Won(Decimal sum) const { return std::ranges::find(wins, sum) != wins.end(); }  // WIN has stood there

 private:
  static bool IsSeen(const Text& text) {
    if (!text.IsEnabled() || text.GetText().empty() || !text.Host()->IsActiveInTree()) return false;
    for (const Object* one = text.Host(); one; one = one->Parent()) {
      auto* group = one->Get<CanvasGroup>();
      if ((group && group->GetAlpha() < 0.05f) || one->Rect().scale.x == 0 || one->Name() == "Rules") return false;
    }
    return true;
  }
};
