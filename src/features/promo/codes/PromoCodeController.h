#pragma once
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/Manager.h"
#include "features/promo/PromoRecords.h"
#include "services/popups/Unheard.h"

namespace features::promo {

// A code that the player has tried, and when.
struct TriedCode {
  std::string code = field("code");
  long long since = field("since");            // in milliseconds, as servers count
  bool isDoubted = field("isDoubted", false);  // he knows that nobody could say what became of it

  Json Write() const { return Json::Object({{"code", code}, {"since", since}, {"isDoubted", isDoubted}}); }
};

// Applies promo codes, one at a time. What one has brought the player hears wherever he is, also when his session or
// the client has ended meanwhile.
class PromoCodeController : public Manager {
 public:
  void OnStart() override;
  void Apply(const std::string& code, ILoading* button = nullptr);  // `button` sleeps until the casino has answered

  // What a code has brought, or the code and the casino's word for why it was refused. Who shows that to the player
  // sets `isShown`: else a popup tells him.
  Event<const std::vector<PromoPrize>&, bool&> Won;
  Event<const std::string&, const std::string&, bool&> Refused;
  Event<> WantsCampaigns;  // a code has opened one, and the player is on their page
  static const char* TermOf(const std::string& error);

 private:
  void LookUp();
  bool TellFrom(const HistoryPromoItemData& history, const TriedCode& tried);
  void Tell(const PromoCodeAnswer& answer, const TriedCode& tried);
  void ForgetOtherTries(const TriedCode& told);
  void TellPrizes(const std::vector<PromoPrize>& won) const;
  void TellCampaign(const std::string& code);
  void TellRefused(const std::string& code, const std::string& error);

  Order order{this, {"userPromoCode", "bonusCampaigns"}};
  Question history{this};
  Unheard<TriedCode> unheard{"PromoCodeUnheard"};
};

}  // namespace features::promo
