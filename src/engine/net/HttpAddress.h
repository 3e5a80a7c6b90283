#pragma once
#include <string>

#include "engine/Layers.h"

namespace engine {

// Whom an address of the web leads to. All parts are empty where it can't be read.
struct HttpAddress {
  std::string scheme, host, port;

  static HttpAddress Read(const std::string& text);
  bool IsAllowed() const;  // plain http reaches this machine alone
  friend bool operator==(const HttpAddress&, const HttpAddress&) = default;
};

}  // namespace engine
