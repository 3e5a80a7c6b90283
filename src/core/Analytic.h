#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/IPlayer.h"
#include "engine/base/DateTime.h"
#include "engine/data/Json.h"

namespace core {

// A value travels as JSON to our own collector; the others read texts, and names where it is an enumeration's.
struct AnalyticValue {
  Json value;
  std::string name;

  template <NamedEnum E> AnalyticValue(E number) : value(static_cast<int>(number)), name(NameOf(number)) {}
  template <class T>
    requires std::constructible_from<Json, T>
  AnalyticValue(const T& content) : value(content) {}
  std::string Text() const;
};

// Something that happened: {"mq_open_page", {{"page", PageId::Profile}, {"seconds", 3}}}. It belongs to the player at
// the time when it is made, not when it is sent.
struct AnalyticEvent {
  using Data = std::vector<std::pair<std::string, AnalyticValue>>;

  std::string name;
  long long userId = -1;
  bool isDemo = true;
  std::string token;
  DateTime time = DateTime::UtcNow();
  std::optional<Data> data;  // some collectors take only what has data, be it empty

  AnalyticEvent(std::string name, std::optional<Data> data);
  AnalyticEvent(std::string name) : AnalyticEvent(std::move(name), std::nullopt) {}
  AnalyticEvent(std::string name, std::initializer_list<Data::value_type> data)
      : AnalyticEvent(std::move(name), std::optional<Data>(data)) {}
  Json DataJson() const;
};

// Every room reports here. Sending never waits and never fails; an event that no collector subscribes to is dropped.
struct Analytic {
  static void Send(const AnalyticEvent& event) { Sent.Raise(event); }
  static inline Event<const AnalyticEvent&> Sent;
};

}  // namespace core
