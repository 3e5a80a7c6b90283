#pragma once
#include <optional>
#include <string>

#include "engine/base/Param.h"
#include "engine/base/Text.h"
#include "engine/data/Field.h"

namespace shell {

// What a link or a push wants of the page that it opens: a bare name ("PROMOCODE"), or a record {"type": ..., "data":
// ...}.
//   PageParameter wish(param);
//   auto tab = wish.As<ContestsTabType>({{"MY_TROPHIES", ContestsTabType::MyTrophies}, ...});
//   if (tab) Open(*tab, wish.data);
// Pages that are opened from inside the client get values of their own: ask `param.Find<T>()` first.
class PageParameter {
 public:
  explicit PageParameter(const Param& param);

  std::string type;  // empty: nothing was asked for
  std::string data;  // a text or a number; a record stands in `record["data"]`
  Json record;

  bool Is(std::string_view name) const { return SameIgnoringCase(type, name); }
  template <class T> std::optional<T> As(std::initializer_list<std::pair<const char*, T>> names) const {
    for (const auto& [name, value] : names)
      if (Is(name)) return value;
    return std::nullopt;
  }
};

}  // namespace shell
