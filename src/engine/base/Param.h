#pragma once
#include <any>
#include <concepts>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/Layers.h"

namespace engine {

// "Any value" handed to pages, popups and features. int, float, double, text and each enumeration stay distinct:
// a reader gets exactly the type that was put in, or no value.
class Param {
 public:
  Param() = default;
  Param(const char* text) : value(std::string(text)) {}
  Param(std::string_view text) : value(std::string(text)) {}
  template <class T>
    requires(!std::same_as<std::decay_t<T>, Param> && !std::same_as<std::decay_t<T>, std::any>)
  Param(T&& content) : value(std::forward<T>(content)) {}

  bool Empty() const { return !value.has_value(); }
  template <class T> const T* Get() const { return std::any_cast<T>(&value); }
  template <class T> T Or(T fallback) const {
    const T* content = Get<T>();
    return content ? *content : std::move(fallback);
  }
  template <class T> bool Is() const { return Get<T>() != nullptr; }
  const std::type_info& Type() const { return value.type(); }

 private:
  std::any value;
};

}  // namespace engine
