#pragma once
#include <map>
#include <optional>
#include <string>

#include "engine/data/Json.h"

namespace core {

// A message of the push service. One with a notification was already shown by the phone.
struct PushMessage {
  std::string id, from;
  std::map<std::string, std::string> data;
  struct Notification {
    std::string title, body;
  };
  std::optional<Notification> notification;
};

}  // namespace core
