#include "services/popups/PopupContainer.h"

#include "core/Features.h"

namespace services {

PopupContainer::PopupContainer() {
  for (const Json& entry : FeatureEntries("popups"))
    if (entry.Has("id")) idPrefabPairs.emplace_back(entry["id"].Text(), ReadValue<Template>(entry["prefab"]));
    else popupPrefabs.push_back(ReadValue<Template>(entry));
}

Template PopupContainer::GetPrefab(std::string_view id) const {
  for (const Pairs* pairs : {&idPrefabPairs, &tutorialPairs})
    for (const auto& [name, prefab] : *pairs)
      if (name == id) return prefab;
  return {};
}

}  // namespace services
