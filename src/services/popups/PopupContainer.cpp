#include "services/popups/PopupContainer.h"

namespace services {

Template PopupContainer::GetPrefab(std::string_view id) const {
  for (const Pairs* pairs : {&idPrefabPairs, &tutorialPairs})
    for (const auto& [name, prefab] : *pairs)
      if (name == id) return prefab;
  return {};
}

}  // namespace services
