#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "play/rules/RulesPages.h"
#include "services/text/MoneyText.h"

namespace slots {
namespace {

// A row for each win that the casino pays at the bet of the rules, the highest first. With "says" it also says for
// what; with "marks", two letters, the place in the table: "●●○" is the second of three.
class PayList : public Component {
 public:
  void OnCreate() override {
    presenter = GetInParents<play::RulesBetPagePresenter>();
    if (!presenter) return;
    presenter->BetChanged.Subscribe(this, &PayList::Show);
    if (presenter->Model()) Show(presenter->Model()->Bet());
  }

 private:
  void Show(Decimal bet) {
    if (!presenter->Model()) return;
    const auto wins = presenter->Model()->GameModel().WinsAt(bet);
    while (rows.size() < wins.size()) rows.emplace_back(row.Build(Host()));
    for (size_t i = 0; i < rows.size(); ++i) {
      rows[i]->SetActive(i < wins.size());
      if (i >= wins.size()) continue;
      auto [what, win] = wins[wins.size() - 1 - i];
      rows[i]->NeedChild("Label")->Need<Text>()->SetText(says ? std::to_string(what)
                                                              : Marked(static_cast<size_t>(what) + 1, wins.size()));
      rows[i]->NeedChild("Amount")->Need<Text>()->SetText(services::MoneyText(win));
    }
  }

  std::string Marked(size_t place, size_t places) const {
    std::string all;
    for (size_t i = 0; marks.size() > 1 && i < places; ++i) all += marks[i < place ? 0 : 1];
    return all;
  }

  const Template row = field("row");
  const bool says = field("says", false);
  const std::vector<std::string> marks = field("marks");
  Ref<play::RulesBetPagePresenter> presenter;
  std::vector<Ref<Object>> rows;
};
const Component::Known<PayList> known;

}  // namespace
}  // namespace slots
