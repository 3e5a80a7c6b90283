#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Toast.h"

namespace slots {

// Which prizes of a window count together.
NAMED_ENUM(Together, Anywhere = 0, Touching = 1, InRow = 2)

namespace {

// Prizes begin respins and pay from a number on. Who has fewer, and nothing else, learns what is missing: the first
// times, then now and then, when it is hardly anything. The prizes answer.
class TooFewPrizes : public SpinFeature {
 public:
  TooFewPrizes() : SpinFeature(When::AfterLines) {}
  void OnOpen() override { spins = 0; }
  Routine CoPlay(LineOutputPtr result) override {
    ++spins;
    const int least = need > 0 ? need : game->respins.need;
    const std::vector<int> cells = Best(*result);
    const int count = static_cast<int>(cells.size()), missing = least - count;
    const int fewest = together == Together::Touching ? 2 : 1;  // a single one touches nothing
    if (count < fewest || missing <= 0 || View()->Won().Total() > 0 || View()->IsFreeSpins() || result->HasBonus() ||
        View()->Steps().AreDue(When::WithBonus, *result))
      co_return;
    if (!words->Teach(term, {count, least})) {
      if (missing > std::max(1, least / 3) || spins <= rest) co_return;
      words->Say(term, {count, least});
    }
    spins = 0;
    for (int cell : cells) View()->Board().Animate(cell, SlotWinLineAnimationType::Short);
  }

 private:
  // Those that come nearest to it.
  std::vector<int> Best(const LineOutput& result) const {
    const int width = View()->Config()->reelsAmount;
    auto isNear = [&](int a, int b) {
      const int columns = std::abs(a % width - b % width), rows = std::abs(a / width - b / width);
      return together == Together::Anywhere || (together == Together::InRow ? rows == 0 : columns + rows == 1);
    };
    std::vector<int> best, left;
    for (int cell = 0; cell < static_cast<int>(result.Window.size()); ++cell)
      if (View()->IsPrize(result.Window[cell])) left.push_back(cell);
    while (!left.empty()) {
      std::vector<int> group{left.back()};
      left.pop_back();
      for (size_t i = 0; i < group.size(); ++i) {
        auto [from, to] = std::ranges::partition(left, [&](int cell) { return !isNear(group[i], cell); });
        group.insert(group.end(), from, to);
        left.erase(from, to);
      }
      if (group.size() > best.size()) best = group;
    }
    return best;
  }

  Asset<PrizeGame> game = field("game");
  Ref<Toast> words = field("words");
  std::string term = field("term", "Slot_TooFew");
  Together together = field("together");
  int need = field("need");     // if game.json doesn't say it
  int rest = field("rest", 6);  // spins from one time to the next
  int spins = 0;
};

const Component::Known<TooFewPrizes> known;

}  // namespace
}  // namespace slots
