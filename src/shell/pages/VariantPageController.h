#pragma once
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "core/Names.h"
#include "core/RemoteConfig.h"
#include "services/popups/IPopupVariants.h"
#include "shell/pages/DistributorHaveVariantPage.h"

namespace shell {

// Tells pages with several designs which one to show, by the casino's "page_variant_config".
class VariantPageController : public Manager, public IPopupVariants {
 public:
  void OnStart() override;

  int GetIdVariantPage(PageId page) const;  // -1 if the casino doesn't say it
  int VariantOf(PopupData) const override { return 0; }
  int VariantOf(std::string_view popupId) const override { return GetVariantPopup(popupId); }

  // Registers a popup that has the same design as a page.
  void RegisterPopupIdInLinkedPage(const std::string& popupId, PageId page);
  int GetVariantPopup(std::string_view popupId) const;
  // Calls the action for the page's design: the first for design 0, and so on.
  void OpenVariantPagePopup(PageId page, const std::vector<std::function<void()>>& openActions) const;

 private:
  void AssignVariants();
  void ReadConfig() const;
  mutable std::optional<std::map<PageId, int>> variantConfig;
  mutable std::set<PageId> missing;  // pages that it doesn't name, as the log has told
  std::map<std::string, PageId, std::less<>> linkedPopupIds;
};

}  // namespace shell
