#pragma once
#include <span>
#include <string>
#include <vector>

#include "core/Analytic.h"
#include "core/names/AnalyticSystem.h"

namespace services {

// One of the places that events go to. It deals with its own failures.
class IAnalytic {
 public:
  virtual ~IAnalytic() = default;
  virtual void Send(const AnalyticEvent& event) = 0;
  virtual void Send(std::span<const AnalyticEvent> events) {
    for (const AnalyticEvent& event : events) Send(event);
  }
  virtual void UpdateUserInfo() {}
};

// The events that the market keeps away from one of them: by their whole name, or by a part of it.
class AnalyticExceptions {
 public:
  explicit AnalyticExceptions(AnalyticSystem system);
  bool Contain(const AnalyticEvent& event) const;

 private:
  std::vector<std::string> events, tags;
};

}  // namespace services
