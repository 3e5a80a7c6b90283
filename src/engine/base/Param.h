#pragma once
#include <any>
#include <concepts>
#include <source_location>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/Layers.h"

namespace engine {

// "Any value" handed to pages, popups and features. int, float, double, text and each enumeration stay distinct:
// a reader gets exactly the type that was put in, or no value.
class Param {
 public:
  using Place = std::source_location;

  Param() = default;
  Param(const char* text) : value(std::string(text)) {}
  Param(std::string_view text) : value(std::string(text)) {}
  template <class T>
    requires(!std::same_as<std::decay_t<T>, Param> && !std::same_as<std::decay_t<T>, std::any>)
  Param(T&& content) : value(std::forward<T>(content)) {}

  bool Empty() const { return !value.has_value(); }
  // A value of another type reads as none, and is logged: somebody hands over what nobody reads.
  template <class T> const T* Get(Place place = Place::current()) const {
    const T* content = Find<T>();
    if (!content && !Empty()) TellOther(typeid(T), place);
    return content;
  }
  template <class T> T Or(T fallback, Place place = Place::current()) const {
    const T* content = Get<T>(place);
    return content ? *content : std::move(fallback);
  }
  // The same without a word, for who takes values of several types: all but the last are asked for so.
  template <class T> const T* Find() const { return std::any_cast<T>(&value); }

 private:
  void TellOther(const std::type_info& wanted, Place place) const;
  std::any value;
};

}  // namespace engine
