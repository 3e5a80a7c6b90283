#include <fmt/format.h>

#include <filesystem>
#include <set>

#include "engine/device/Display.h"
#include "slots/popups/SlotGamePopup.h"
#include "support/ComeBack.h"

namespace {

// A player who takes what he is offered, and looks first whether he could take anything else.
struct ChoosingTable : SlotTable {
  std::vector<IPickGameImplementing*> asking;
  std::string faults;

  explicit ChoosingTable(const std::string& name) : SlotTable(name) {
    IPickGameImplementing::IsUnattended = false;
    for (auto* choice : game->GetAllBelow<IPickGameImplementing>(Inactive::Include))
      choice->Activated.Subscribe(&world, [this](IPickGameImplementing* asks) { asking.push_back(asks); });
    for (auto* popup : game->GetAllBelow<SlotGamePopup>(Inactive::Include)) waiting.push_back(popup);
  }

  static std::vector<Object*> InReach(const IPickGameImplementing* asks) {
    std::vector<Object*> all;
    for (auto* one : dynamic_cast<const Component*>(asks)->GetAllBelow<Button>())
      if (one->IsInteractable() && IsInReach(one->Host())) all.push_back(one->Host());
    return all;
  }
  void Choose(const IPickGameImplementing* asks) {
    const auto wanted = static_cast<size_t>(asks->ItemsCount());
    for (int i = 0; i < 40 && InReach(asks).size() < wanted; ++i) world.Step(0.05f);
    const std::vector<Object*> all = InReach(asks);
    if (all.size() != wanted) faults += fmt::format(" {} of {} in reach", all.size(), wanted);
    if (!all.empty()) Tap(all.back());
  }
  // A round; true if he was asked for something. With `leaves` he goes as he is asked for the first time, and comes
  // back.
  bool PlayAndChoose(const std::string& answer, bool leaves) {
    bool isAsked = false;
    casino->games->Force(casino->game, answer);
    game->Play(1);
    for (int i = 0; i < 10'000 && !(canPlay && !game->IsBusy()); ++i) {
      world.Step(0.05f);
      ClosePopups();
      for (const auto* one : std::exchange(asking, {}))
        if (!std::exchange(isAsked, true) && leaves) LeaveAndComeBack(*this);
        else Choose(one);
    }
    if (!canPlay || game->IsBusy()) faults += " never ends";
    return isAsked;
  }
};

}  // namespace

// Whatever he may pick from, he can reach each of it, however he holds the phone, and also when he comes back to it.
TEST_P(EverySlot, LetsThePlayerPickWhatHeLikes) {
  const auto folder = AssetRoot() / "games" / GameTable<SlotGame>::DealtAs(GetParam()) / "answers";
  if (!exists(folder)) return;
  std::set<std::string> answers;
  for (const auto& file : std::filesystem::directory_iterator(folder)) answers.insert(file.path().stem());
  for (auto [size, leaves] : {std::pair(Vec2{1280, 720}, false),
                              {Vec2{590, 1280}, false},
                              {Vec2{720, 1280}, false},
                              {Vec2{720, 1280}, true}}) {
    Display::Shared().SetSize(size);
    ChoosingTable table(GetParam());
    if (!table.game->GetBelow<IPickGameImplementing>(Inactive::Include)) break;
    std::erase_if(answers, [&](const std::string& answer) {
      const bool isAsked = table.PlayAndChoose(answer, leaves);
      EXPECT_EQ(std::exchange(table.faults, ""), "") << answer << " at " << size.x << " x " << size.y;
      return !isAsked;
    });
  }
  Display::Shared().SetSize({1280, 720});
}
