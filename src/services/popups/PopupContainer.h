#pragma once
#include <string>
#include <tuple>
#include <vector>

#include "core/names/PopupPriority.h"
#include "engine/scene/Template.h"

namespace services {

// The place of a popup in the queue: the more important first, then in the order of arrival. Two are never equal.
struct PopupSortedKey {
  explicit PopupSortedKey(PopupPriority priority) : popupPriority(priority), timestamp(globalCounter++) {}
  friend bool operator<(const PopupSortedKey& a, const PopupSortedKey& b) {
    return std::tuple(b.popupPriority, a.timestamp) < std::tuple(a.popupPriority, b.timestamp);
  }

  PopupPriority popupPriority;
  int64_t timestamp;

 private:
  static inline int64_t globalCounter = 0;
};

// The popups that there are, those of the features included ("popups"): by their number, which each template carries,
// and some by a name of their own ({"id": "Promo", "prefab": "features/promo/Popup"}).
class PopupContainer {
 public:
  PopupContainer();
  const std::vector<Template>& PopupPrefabs() const { return popupPrefabs; }
  Template GetPrefab(std::string_view id) const;  // none for an unknown name
  void AddTutorialIdPair(std::string id, Template prefab) {
    tutorialPairs.emplace_back(std::move(id), std::move(prefab));
  }

 private:
  using Pairs = std::vector<std::pair<std::string, Template>>;
  std::vector<Template> popupPrefabs = field("popupPrefabs");
  Pairs idPrefabPairs = field("idPrefabPairs");
  Pairs tutorialPairs;
};

}  // namespace services
