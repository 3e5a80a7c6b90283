#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Layers.h"
#include "engine/scene/Object.h"

namespace engine {

class Decimal;

// A JSON value. Objects keep the order of their keys, numbers keep their text, so that 0.1f is written as 0.1 and an
// amount with two decimals comes out as it went in.
// Reading is lenient: what is absent or of another kind reads as the fallback; numbers may come as text and the
// reverse.
class Json {
 public:
  enum class Kind { Null, Bool, Number, Text, Array, Object };
  using Array = std::vector<Json>;
  using Member = std::pair<std::string, Json>;
  using Members = std::vector<Member>;

  Json() = default;
  Json(std::nullptr_t) {}
  Json(bool value) : kind(Kind::Bool), truth(value) {}
  Json(int value) : Json(static_cast<long long>(value)) {}
  Json(unsigned value) : Json(static_cast<long long>(value)) {}
  Json(long value) : Json(static_cast<long long>(value)) {}
  Json(long long value);
  Json(unsigned long value) : Json(static_cast<long long>(value)) {}
  Json(float value);  // the shortest text that reads back as the same float
  Json(double value);
  Json(const Decimal& value);  // all its digits
  Json(const char* value) : kind(Kind::Text), text(value) {}
  Json(std::string value) : kind(Kind::Text), text(std::move(value)) {}
  Json(std::string_view value) : kind(Kind::Text), text(value) {}
  Json(Array values);
  Json(Members members);
  template <class T> Json(const std::vector<T>& values) : Json(Array(values.begin(), values.end())) {}

  static Json Object(std::initializer_list<Member> members = {}) { return Json(Members(members)); }
  static Json List(std::initializer_list<Json> values = {}) { return Json(Array(values)); }
  static Json Number(std::string text);  // a number exactly as written

  // Comments are allowed. Never throws: a text that isn't JSON gives no value, and `error` says where it breaks.
  static std::optional<Json> Parse(std::string_view text, std::string* error = nullptr);
  std::string Write(int indent = -1) const;

  Kind Type() const { return kind; }
  bool IsNull() const { return kind == Kind::Null; }
  bool IsObject() const { return kind == Kind::Object; }
  bool IsArray() const { return kind == Kind::Array; }
  bool IsText() const { return kind == Kind::Text; }
  bool IsNumber() const { return kind == Kind::Number; }

  bool Bool(bool fallback = false) const;
  long long Int(long long fallback = 0) const;  // rounds halves to even
  double Double(double fallback = 0) const;
  std::string Text(std::string_view fallback = {}) const;  // numbers and truth values as their text

  // An absent key or index gives a null value, never a failure.
  const Json& operator[](std::string_view key) const;
  const Json& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
  const Json& operator[](size_t index) const;
  const Json& operator[](int index) const { return (*this)[static_cast<size_t>(index)]; }
  const Json* Find(std::string_view key) const;
  const Json* FindAnyCase(std::string_view key) const;  // the exact key, else one that differs in case only
  bool Has(std::string_view key) const { return Find(key) != nullptr; }
  size_t Size() const;
  const Array& Items() const;      // empty unless an array
  const Members& Entries() const;  // empty unless an object

  Json& Set(std::string_view key, Json value);  // makes a null value an object
  Json& At(std::string_view key);               // the value to change, created when absent
  void Remove(std::string_view key);
  void Add(Json value);  // makes a null value an array
  Array& Items() { return array; }
  Members& Entries() { return members; }

  friend bool operator==(const Json&, const Json&);

 private:
  Kind kind = Kind::Null;
  bool truth = false;
  std::string text;  // of a text or a number
  Array array;
  Members members;
};

}  // namespace engine
