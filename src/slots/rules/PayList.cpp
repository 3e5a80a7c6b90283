#include "engine/data/Localization.h"
#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "play/rules/RulesPages.h"
#include "services/text/MoneyText.h"

namespace slots {
namespace {

// A row for each win at the bet of the rules, the last one first. With "says" it also says for
// what; with "names" what the first win is called, those between, and the last one.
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
                                                              : NameOf(static_cast<size_t>(what), wins.size()));
      rows[i]->NeedChild("Amount")->Need<Text>()->SetText(win > 0 ? services::MoneyText(win) : "0");
    }
  }

  std::string NameOf(size_t place, size_t places) const {
    return names.empty() ? "" : Term(place == 0 ? names.front() : place + 1 == places ? names.back() : names[1]);
  }

  const Template row = field("row");
  const bool says = field("says", false);
  const std::vector<std::string> names = field("names");
  Ref<play::RulesBetPagePresenter> presenter;
  std::vector<Ref<Object>> rows;
};
const Component::Known<PayList> known;

}  // namespace
}  // namespace slots
