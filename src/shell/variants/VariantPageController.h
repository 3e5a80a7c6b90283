#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "core/Names.h"
#include "core/RemoteConfig.h"
#include "services/popups/IPopupVariants.h"
#include "shell/variants/DistributorHaveVariantPage.h"

namespace shell {

// Tells every page that has several designs which one to show ("page_variant_config"), anew with each answer of the
// casino.
class VariantPageController : public Manager, public IPopupVariants {
 public:
  void OnStart() override;

  int GetIdVariantPage(PageId page) const;  // -1: nothing is said of it
  int VariantOf(PopupData) const override { return 0; }
  int VariantOf(std::string_view popupId) const override { return GetVariantPopup(popupId); }

  // A popup that takes the design of a page.
  void RegisterPopupIdInLinkedPage(const std::string& popupId, PageId page);
  int GetVariantPopup(std::string_view popupId) const;
  // Runs the action that stands at the number of the page's design.
  void OpenVariantPagePopup(PageId page, const std::vector<std::function<void()>>& openActions) const;

 private:
  void AssignVariants();
  void ReadConfig() const;
  mutable std::optional<std::map<PageId, int>> variantConfig;
  std::map<std::string, PageId, std::less<>> linkedPopupIds;
};

}  // namespace shell
