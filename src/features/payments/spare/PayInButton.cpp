#include "core/market/CountryContainer.h"
#include "core/names/PageId.h"
#include "engine/ui/Button.h"
#include "features/payments/records/TransactionsData.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {
namespace {

// The ways to pay in that have a button in a market.
struct PurchaseCountryData {
  Country country = field("country", Country::Belarus);
  std::vector<TransactionType> PayInTypes = field("payInTypes");
};
struct PurchaseCountries {
  std::vector<PurchaseCountryData> markets = field("markets");
};

// A button for one way to pay, there only where the market has it.
class PayInButton : public Component {
 public:
  void OnCreate() override {
    Ref(Get<Button>())->Clicked.Subscribe(this, [] { OpenPage(PageId::Purchase); });
  }
  void OnStart() override {
    if (!countries) return;
    auto here =
        std::ranges::find(countries->markets, CountryContainer::Current().country, &PurchaseCountryData::country);
    Host()->SetActive(here != countries->markets.end() &&
                      std::ranges::find(here->PayInTypes, type) != here->PayInTypes.end());
  }

 private:
  TransactionType type = field("type", TransactionType::Card);
  Asset<PurchaseCountries> countries = field("countries");
};
const Component::Known<PayInButton> known;

}  // namespace
}  // namespace features::payments
