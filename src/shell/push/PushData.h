#pragma once
#include <map>
#include <optional>
#include <string>

#include "core/Names.h"
#include "engine/base/DateTime.h"
#include "engine/base/Enum.h"

namespace shell {

NAMED_ENUM(PushSkin, Unknown = 0, REGULAR = 1, PROMO = 2, BIGWIN = 3)
NAMED_ENUM(PushClickAction, Unknown = 0, PAGE = 1, URL = 2, UPDATE_LOBBY_TILE = 10)

// What a data push says.
struct PushData {
  std::string Title;
  std::string Message;  // with the skin BIGWIN: "text:amount"
  std::string ImageUrl;
  PushSkin Skin = PushSkin::Unknown;
  long long Ttl = 0;                       // seconds; only tells whether the push ends at all
  std::optional<DateTime> ExpirationDate;  // UTC
  std::string SendDate;
  PushClickAction ClickAction = PushClickAction::Unknown;
  PageId TargetPageId{};  // of the action PAGE
  std::string Target;     // a page, or the link to open

  static PushData Read(const std::map<std::string, std::string>& data);
  bool IsOver() const;
};

}  // namespace shell
