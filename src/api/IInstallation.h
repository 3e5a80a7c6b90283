#pragma once
#include <string>

#include "engine/Layers.h"

namespace api {

// What the servers want to hear of this installation. Whoever compares the versions at the start implements it.
class IInstallation {
 public:
  virtual ~IInstallation() = default;
  virtual std::string News() const = 0;  // "installed_just_now", "updated_just_now" or nothing
  virtual void ForgetNews() = 0;         // a server heard them
};

}  // namespace api
