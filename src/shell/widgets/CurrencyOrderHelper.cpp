#include "core/market/CountryContainer.h"
#include "engine/scene/Component.h"

namespace shell {
namespace {

// In a row whose sign stands last: moves it to "siblingIndex" where the market writes it first.
class CurrencyOrderHelper : public Component {
 public:
  void OnStart() override {
    if (currencySign && CountryContainer::Current().currencyFormat.isCurrencySignFirst)
      currencySign->SetSiblingIndex(siblingIndex);
  }

 private:
  Ref<Object> currencySign = field("currencySign");
  int siblingIndex = field("siblingIndex", 0);
};

const Component::Known<CurrencyOrderHelper> order;

}  // namespace
}  // namespace shell
