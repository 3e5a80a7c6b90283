#pragma once
#include <algorithm>
#include <vector>

#include "core/names/NotificationType.h"
#include "engine/data/Field.h"

namespace shell {

// All values of an enumeration in an order that data decides. Whatever the data says, each comes exactly once.
template <NamedEnum T> class EnumOrderSettings {
 public:
  EnumOrderSettings() { CheckTypes(); }
  const std::vector<T>& Types() const { return types; }

 private:
  static std::vector<T> Array() {
    std::vector<T> values;
    for (const auto& [value, name] : NamesOf(T{})) values.push_back(value);
    return values;
  }
  void CheckTypes() {
    const std::vector<T> all = Array();
    if (types.empty()) types = all;
    types.resize(all.size(), T{});
    for (T value : all)
      while (std::ranges::count(types, value) > 1) {
        auto last = std::find(types.rbegin(), types.rend(), value);
        *last = *std::ranges::find_if(all, [&](T one) { return std::ranges::count(types, one) == 0; });
      }
  }
  std::vector<T> types = field("types");
};

// The order in which kinds of notifications are shown.
class NotificationOrderSettings : public EnumOrderSettings<NotificationType> {};

}  // namespace shell
