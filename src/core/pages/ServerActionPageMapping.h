#pragma once
#include <string>

#include "core/Names.h"
#include "engine/base/Decimal.h"
#include "engine/base/Param.h"

namespace core {

struct PageData {
  PageId pageId{};
  SubPageId subPageId{};
};

// A parameter of a page that goes back to where it was opened from.
struct PageNavigationData {
  PageId sourcePageId{};
  Param param;
  std::string title = {};   // of what led him on
  std::string finish = {};  // when that ends, in milliseconds since 1970; empty: not by itself
  Decimal most = 0;         // `param` may be a sum that it asks for: up to here a larger one does as well
};

// Pushes, banners and links say with a word which page to open ("DEPOSIT"; any case of letters). Games are opened by
// their names at the casino.
class ServerActionPageMapping {
 public:
  static PageData GetPageData(std::string_view action);  // the lobby for an unknown word
  static bool HasItem(std::string_view action);

  static bool CanShowPageWithoutAuthorization(std::string_view action);
  static bool IsOverlappedPage(std::string_view action);  // it opens over the page that is shown
  static bool IsOverlappedPage(PageId page);
};

}  // namespace core
