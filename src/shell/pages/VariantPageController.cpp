#include "shell/pages/VariantPageController.h"

#include <fmt/format.h>

#include "core/ControllersManager.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"

namespace shell {
namespace {
const Component::Known<VariantPageController> known;
}

void VariantPageController::OnStart() {
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, &VariantPageController::AssignVariants);
  AssignVariants();
}

void VariantPageController::ReadConfig() const {
  auto* remote = GetController<RemoteConfig>();
  if (!remote) return;
  variantConfig.emplace();
  Json table = remote->GetJsonValue(RemoteConfigParam::PageVariantConfig)["config"];
  for (const auto& [name, number] : table.Entries())
    if (auto page = ParseEnum<PageId>(name)) (*variantConfig)[*page] = ReadValue<int>(number);
}

void VariantPageController::AssignVariants() {
  ReadConfig();
  if (!variantConfig) return;
  for (auto* page : World::Current().FindAll<DistributorHaveVariantPage>(Inactive::Include)) {
    auto found = variantConfig->find(page->PageId());
    if (found == variantConfig->end())
      MQLogger::LogError(fmt::format(" Can't find {0} in variantConfig", NameOf(page->PageId())));
    page->SetState(found == variantConfig->end() ? 0 : found->second);
  }
}

int VariantPageController::GetIdVariantPage(PageId page) const {
  ReadConfig();  // others hear of new values before this does
  if (variantConfig)
    if (auto found = variantConfig->find(page); found != variantConfig->end()) return found->second;
  if (variantConfig && missing.insert(page).second)  // once, as it is asked again and again
    MQLogger::LogError(fmt::format("Can't find variant page with id {0}", NameOf(page)));
  return -1;
}

void VariantPageController::RegisterPopupIdInLinkedPage(const std::string& popupId, PageId page) {
  if (!linkedPopupIds.emplace(popupId, page).second)
    MQLogger::LogError(fmt::format(" Can't register an already registered popup {0}", popupId));
}

int VariantPageController::GetVariantPopup(std::string_view popupId) const {
  auto linked = linkedPopupIds.find(popupId);
  if (linked == linkedPopupIds.end() || !variantConfig) return 0;
  auto found = variantConfig->find(linked->second);
  return found == variantConfig->end() ? 0 : found->second;
}

void VariantPageController::OpenVariantPagePopup(PageId page,
                                                 const std::vector<std::function<void()>>& openActions) const {
  auto variant = static_cast<size_t>(GetIdVariantPage(page));  // -1 is beyond every list
  if (variant >= openActions.size()) variant = 0;              // as the page itself does
  if (!openActions.empty() && openActions[variant]) openActions[variant]();
}

}  // namespace shell
