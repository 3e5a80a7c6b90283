#include "services/popups/Unheard.h"

#include "core/ControllersManager.h"
#include "services/popups/PopupManager.h"

namespace services {

// Clients before this one kept a single order, which was no list.
Json::Array UnheardOrders::Kept() const {
  auto kept = Json::Parse(CustomPrefsManager::Instance().GetPref(pref, "", PrefsDataType::Custom));
  if (!kept || kept->IsNull()) return {};
  auto orders = kept->IsArray() ? kept->Items() : Json::Array{*kept};
  std::ranges::transform(orders, orders.begin(), rewrite);
  return orders;
}

void UnheardOrders::Write(Json::Array orders) const {
  const std::string text = orders.empty() ? "" : Json(std::move(orders)).Write();
  CustomPrefsManager::Instance().SetPrefValue(pref, text, PrefsDataType::Custom);
}

void UnheardOrders::Add(const Json& order) {
  std::erase_if(announcements, [&](const Announcement& one) { return one.order == order; });  // the same once more
  auto orders = Kept();
  if (Contains(orders, order)) return;
  orders.push_back(order);
  Write(std::move(orders));
}

void UnheardOrders::Remove(const Json& order) {
  auto orders = Kept();
  if (std::erase(orders, order)) Write(std::move(orders));
}

Json::Array UnheardOrders::LeftOrders() const {
  auto orders = Kept();
  for (const Announcement& one : announcements)
    if (one.player == CurrentPlayer()) std::erase(orders, one.order);
  return orders;
}

void UnheardOrders::RemoveOnceRead(const Json& order, const std::function<void()>& tell) {
  auto* popups = FindController<PopupManager>();
  auto before = popups ? popups->Standing() : std::vector<IPopup*>();
  tell();
  auto unread = popups ? popups->Standing() : std::vector<IPopup*>();
  std::erase_if(unread, [&](IPopup* one) { return Contains(before, one); });
  if (unread.empty()) return Remove(order);
  announcements.push_back({order, CurrentPlayer(), unread});
  popups->PopupHide.Subscribe(this, &UnheardOrders::OnPopupGone);
}

// What only tells him something waits until he is back. A question closes with his session: he hasn't read it then.
void UnheardOrders::OnPopupGone(IPopup* popup) {
  auto* popups = FindController<PopupManager>();
  if (popups && Contains(popups->Standing(), popup)) return;
  std::erase_if(announcements, [&](Announcement& one) {
    if (!std::erase(one.unread, popup) || !one.unread.empty()) return false;
    if (one.player == CurrentPlayer()) Remove(one.order);
    return true;
  });
}

}  // namespace services
