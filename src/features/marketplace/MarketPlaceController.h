#pragma once
#include <map>
#include <optional>
#include <vector>

#include "api/Asking.h"
#include "core/Manager.h"
#include "engine/motion/Tween.h"
#include "features/marketplace/MarketplaceData.h"
#include "services/popups/Unheard.h"
#include "shell/notifications/MessageLinks.h"
#include "shell/pages/IPageNavigator.h"

namespace features::marketplace {

// How a purchase stands. `Timeout`: nobody knows yet; it may still succeed.
NAMED_ENUM(ItemBackendStatus, InProgress = 0, Error = 1, Success = 2, Timeout = 3)

struct Purchase {
  ItemType type = field("type", ItemType::None);
  long long id = field("id"), amount = field("amount"), had = field("had");  // `had`: tickets or pieces before it
  Price price = field("price");                                              // of one
  int pickUpPoint = field("pickUpPoint", -1);
  std::vector<int> tickets = field("tickets");  // the player's numbers before it
  // By which numbers the casino is asked for it, and how many each of them buys.
  std::map<unsigned long long, long long> requests = field("requests");
  long long since = field("since");      // in milliseconds, as servers count
  long long counted = field("counted");  // how many of them analytics have heard of
  long long came = 0;                    // of one that is still open
  int looks = 0;                         // since then, and nothing more has come
  std::optional<ReqEvtArgs> refusal;     // whose word the whole client knows: he is told that alone

  Json Write() const;
};

// Buys tickets and products: one purchase at a time, each sent once. The casino may decide it at once or later; then it
// is asked until it has. Goes on wherever the player is meanwhile. Also knows which raffle a message leads to. Found in
// the registry.
class MarketPlaceController : public Manager {
 public:
  void BuyTicket(const RaffleDetaileData& raffle, long long count);
  void BuyProduct(const ProductDetaileData& product, int pickUpPoint = -1);
  bool IsBuying() const { return current.has_value(); }

  Event<const Purchase&> Started;
  Event<const Purchase&, ItemBackendStatus, const Json&> Ended;  // with the casino's answer
  void Arrived() { messages.Arrived(); }                         // where a message led
  // What the casino says of an item now: a purchase of it that was still open may have come through.
  void Settle(ItemType type, long long id, const Json& item);

  void OnStart() override;

 private:
  static void ShowPopupDemo();  // guests have to sign in before they buy
  void Send(Purchase purchase, Request request);
  std::vector<Purchase>::iterator FindOpen(ItemType type, long long id);
  long long WithOpen(const Purchase& purchase);
  void Decide(ItemType type, long long id, unsigned long long requestId, const ReqEvtArgs& answer);
  Routine CoFollowOpen();
  void OnLook(const Purchase& purchase, const ReqEvtArgs& item, bool isLast);
  void OnBought(Purchase& purchase);
  void OnAnswer(const ReqEvtArgs& answer, bool isFirst);
  void Watch(unsigned long long requestId);
  void End(ItemBackendStatus status, const Json& answer = {});
  void Tell(const Purchase& purchase, ItemBackendStatus status, const Json& answer = {});
  void Follow(const Purchase& purchase);
  void OnPlayerChanged();
  void OnPlayer();

  Order order{this, {"success", "requestId"}};
  std::optional<Purchase> current;
  // Purchases of which nobody knows yet whether the casino carries them out: all of one item are one. They stay here
  // when he has read that nobody will find out: one may still come, and is no later one then.
  std::vector<Purchase> open;
  Unheard<Purchase> unheard{"UntoldPurchases"};  // the open ones, and the current one
  // How many he has of each item since he last bought it: a page may not have heard of that yet.
  std::map<std::pair<ItemType, long long>, long long> owned;
  Routine following;
  Question asking{this};
  int number = 0;  // of the current purchase: answers to earlier ones don't count
  Tween timeout;
  MessageLinks messages{"MARKETPLACE"};
};

}  // namespace features::marketplace
