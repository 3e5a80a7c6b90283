#pragma once
#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/base/Decimal.h"
#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "engine/data/Json.h"

namespace engine {

// Fields come from data. A member says its key where it is declared and keeps its plain type:
//
//   struct Special { int Symb = field("symb"); float FsWin = field("fs_win", 1.0f); std::vector<int> Pos = field("pos"); };
//   Special special = ReadRecord<Special>(json);
//
// The same mechanism reads server answers, configuration and the components of templates. A part that may be absent is
// `std::optional<Special> Special = maybe("special")`; a JSON value is `raw("output")`.
// What has fields of its own never stands plainly beside a field: it would read the outer record's keys. It is itself a
// `field`, or begins empty (`= Default<Special>()`), or says that it means these keys (`= sameRecord()`). `tools/fields`
// finds those that say nothing.

// The values that the fields of the object under construction read. Open only while its constructor runs.
class Record {
 public:
  // Finds the place of what a path in a template names, so that references may point to what is built later.
  using Resolver = std::function<Handle(std::string_view path, const std::type_info& type)>;

  using Source = std::function<std::string()>;  // whose fields they are, for the log

  explicit Record(const Json& json, const Resolver* resolver = nullptr, const Source* source = nullptr);
  ~Record();  // logs each key of our own assets that was never read: it may be misspelt
  Record(const Record&) = delete;

  static Record* Open();
  const Json* Find(std::string_view key);  // nullptr when absent or null
  const Resolver* GetResolver() const { return resolver; }
  const Source* GetSource() const { return source; }

  // While one exists, fields find no record to read from: a value built by default must not read its neighbour's keys.
  class Closed {
   public:
    Closed();
    ~Closed();

   private:
    Record* outer;
  };

 private:
  const Json& json;
  const Resolver* resolver;
  const Source* source;
  std::vector<const Json*> asked;
  Record* outer;
};

template <class T> T ReadRecord(const Json& json);

// How a value of type T is read. Specialise for types with a form of their own.
template <class T> struct Reading;

template <class T> T ReadValue(const Json& json) { return Reading<T>::Read(json); }

template <class T> T Default() {
  Record::Closed closed;
  return T{};
}

template <class D> struct Field {
  std::string_view key;
  D fallback;
  template <class T> operator T() && {
    Record* record = Record::Open();
    const Json* json = record ? record->Find(key) : nullptr;
    if constexpr (std::is_same_v<D, std::monostate>) return json ? ReadValue<T>(*json) : Default<T>();
    else return json ? Reading<T>::Read(*json, static_cast<T>(fallback)) : static_cast<T>(fallback);
  }
};

inline Field<std::monostate> field(std::string_view key) { return {key, {}}; }
inline Field<const char*> field(std::string_view key, const char* fallback) { return {key, fallback}; }
template <class D>
  requires(std::is_arithmetic_v<D> || std::is_enum_v<D> || std::is_same_v<D, Decimal> || std::is_same_v<D, Vec2> ||
           std::is_same_v<D, Color>)
Field<D> field(std::string_view key, D fallback) {
  return {key, fallback};
}

struct OptionalField {
  std::string_view key;
  template <class T> operator std::optional<T>() && {
    Record* record = Record::Open();
    const Json* json = record ? record->Find(key) : nullptr;
    if (!json) return std::nullopt;
    return ReadValue<T>(*json);
  }
};
inline OptionalField maybe(std::string_view key) { return {key}; }

struct SameRecord {
  template <class T> operator T() && { return T{}; }
};
inline SameRecord sameRecord() { return {}; }

inline Json raw(std::string_view key) {
  Record* record = Record::Open();
  const Json* json = record ? record->Find(key) : nullptr;
  return json ? *json : Json();
}

// ---- Readings

// A number that its type can't hold reads as absent.
template <class T> T ReadWhole(const Json& json, T fallback) {
  long long whole = json.Int(static_cast<long long>(fallback));
  return std::in_range<T>(whole) ? static_cast<T>(whole) : fallback;
}

template <class T>
  requires std::is_arithmetic_v<T>
struct Reading<T> {
  static T Read(const Json& json, T fallback = {}) {
    if constexpr (std::is_same_v<T, bool>) return json.Bool(fallback);
    else if constexpr (std::is_integral_v<T>) return ReadWhole(json, fallback);
    else return static_cast<T>(json.Double(fallback));
  }
};

template <class T>
  requires std::is_enum_v<T>
struct Reading<T> {
  static T Read(const Json& json, T fallback = {}) {
    if constexpr (NamedEnum<T>) {
      if (json.IsText()) return ParseEnum<T>(json.Text()).value_or(fallback);
    }
    return static_cast<T>(ReadWhole(json, static_cast<std::underlying_type_t<T>>(fallback)));
  }
};

template <> struct Reading<std::string> {
  static std::string Read(const Json& json, std::string fallback = {}) { return json.Text(fallback); }
};

template <> struct Reading<Decimal> {  // what a server has reckoned in binary, 0.30000000000000004, is 0.3
  static Decimal Read(const Json& json, Decimal fallback = {});
};

template <> struct Reading<Json> {
  static Json Read(const Json& json) { return json; }
};

template <> struct Reading<Vec2> {  // [x, y], or one number for both
  static Vec2 Read(const Json& json, Vec2 fallback = {}) {
    if (json.IsNumber()) return {static_cast<float>(json.Double()), static_cast<float>(json.Double())};
    if (json.Size() < 2) return fallback;
    return {static_cast<float>(json[0].Double()), static_cast<float>(json[1].Double())};
  }
};

template <> struct Reading<Color> {
  static Color Read(const Json& json, Color fallback = {}) { return Color::Parse(json.Text(), fallback); }
};

template <> struct Reading<Insets> {  // [left, right, top, bottom], or one number for all
  static Insets Read(const Json& json) {
    auto part = [&](int i) { return static_cast<float>((json.IsArray() ? json[i] : json).Double()); };
    return {part(0), part(1), part(2), part(3)};
  }
};

template <class T> struct Reading<std::vector<T>> {
  static std::vector<T> Read(const Json& json) {
    std::vector<T> values;
    values.reserve(json.Items().size());
    for (const Json& item : json.Items()) values.push_back(ReadValue<T>(item));
    return values;
  }
};

template <class T, size_t N> struct Reading<std::array<T, N>> {
  static std::array<T, N> Read(const Json& json) {
    std::array<T, N> values{};
    for (size_t i = 0; i < N && i < json.Size(); ++i) values[i] = ReadValue<T>(json[i]);
    return values;
  }
};

template <class K> K ReadKey(const std::string& key) { return ReadValue<K>(Json(key)); }

template <class K, class V> struct Reading<std::map<K, V>> {
  static std::map<K, V> Read(const Json& json) {
    std::map<K, V> values;
    for (const auto& [key, value] : json.Entries()) values.emplace(ReadKey<K>(key), ReadValue<V>(value));
    return values;
  }
};

// An object whose order counts.
template <class K, class V> struct Reading<std::vector<std::pair<K, V>>> {
  static std::vector<std::pair<K, V>> Read(const Json& json) {
    std::vector<std::pair<K, V>> values;
    for (const auto& [key, value] : json.Entries()) values.emplace_back(ReadKey<K>(key), ReadValue<V>(value));
    return values;
  }
};

template <class T> struct Reading<Ref<T>> {
  static Ref<T> Read(const Json& json) {
    Record* record = Record::Open();
    const Record::Resolver* resolver = record ? record->GetResolver() : nullptr;
    if (!resolver || !json.IsText() || json.Text().empty()) return {};
    return Ref<T>((*resolver)(json.Text(), typeid(T)));
  }
};

// Configuration that several share: the name of a file under assets/ (without ".json"), read once; or written in place.
template <class T> using Asset = std::shared_ptr<T>;
std::shared_ptr<void> FindSharedAsset(const std::string& name, const std::type_info& type,
                                      std::shared_ptr<void> (*read)(const Json&));
template <class T> Asset<T> LoadAsset(const std::string& name) {
  return std::static_pointer_cast<T>(FindSharedAsset(name, typeid(T), [](const Json& json) -> std::shared_ptr<void> {
    Record record(json);
    return std::make_shared<T>();
  }));
}
void ForgetSharedAssets();  // the next use reads the files again
template <class T> struct Reading<std::shared_ptr<T>> {
  static std::shared_ptr<T> Read(const Json& json) {
    if (json.IsText()) return LoadAsset<T>(json.Text());
    if (!json.IsObject()) return nullptr;
    Record record(json, Record::Open() ? Record::Open()->GetResolver() : nullptr);
    return std::make_shared<T>();
  }
};

// Anything else is a record with fields of its own. References inside it still find the template's objects.
template <class T> struct Reading {
  static_assert(std::is_class_v<T>, "no way is known to read this type from data");
  static T Read(const Json& json) { return ReadRecord<T>(json); }
};

template <class T> T ReadRecord(const Json& json) {
  Record* outer = Record::Open();
  Record record(json, outer ? outer->GetResolver() : nullptr, outer ? outer->GetSource() : nullptr);
  return T{};
}

}  // namespace engine
