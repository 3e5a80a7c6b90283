#pragma once
#include <string>

#include "core/Names.h"

namespace core {

// The names under which the servers know our pages: a game's server id, or a name of its own.
class PageNameMapping {
 public:
  static void RegisterPage(PageId page, std::string name);
  static std::string GetPageName(PageId page);         // empty for a page without one
  static PageId GetPageId(std::string_view pageName);  // the first that was registered with it, or None
};

}  // namespace core
