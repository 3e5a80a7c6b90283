/*
 * Holds JSON as a tree of values whose numbers stay text, so that digits survive reading and
 * writing unchanged. Parse lets the nlohmann parser walk the text and call Builder, which stacks
 * up open containers and hands each finished one to its parent. Write goes down the tree again.
 * The getters convert leniently and give the fallback when a value doesn't fit, and the operators
 * [] give a shared null for what is absent, so lookups can be chained.
 */
#include "engine/data/Json.h"

#include <charconv>
#include <system_error>

#include "engine/base/Decimal.h"

#include <nlohmann/json.hpp>

namespace engine {
namespace {

constexpr size_t deepest = 400;  // deeper nesting than this is no message of ours

// An amount is written in plain digits: neither a player nor a keypad reads 1e+05.
template <class T> std::string Shortest(T value) {
  // JSON has no infinity and no NaN.
  if (!std::isfinite(value)) return "0";
  // 100000 comes out as "100000". The bounds also keep the plain form within the buffer: 1e300
  // would take 301 digits.
  bool isPlain = value == 0 || (std::abs(value) >= 1e-9 && std::abs(value) < 1e18);
  char buffer[64];
  auto end = std::to_chars(buffer, buffer + sizeof buffer, value,
                           isPlain ? std::chars_format::fixed : std::chars_format::scientific)
                 .ptr;
  return {buffer, end};
}

// What the operators [] refer to when there is no such member or item.
const Json nothing;

// Builds our values while the parser walks the text.
class Builder : public nlohmann::json_sax<nlohmann::ordered_json> {
 public:
  Json root;
  std::string error;

  bool null() override { return Put({}); }
  bool boolean(bool value) override { return Put(value); }
  bool number_integer(number_integer_t value) override { return Put(static_cast<long long>(value)); }
  // Kept as digits, because the upper half of the unsigned range doesn't fit into a long long.
  bool number_unsigned(number_unsigned_t value) override { return Put(Json::Number(std::to_string(value))); }
  // Takes the text as it was written, not the double: 1.10 keeps its zero, and a long fraction
  // loses no digits.
  bool number_float(number_float_t, const string_t& text) override { return Put(Json::Number(text)); }
  bool string(string_t& value) override { return Put(std::move(value)); }
  bool binary(binary_t&) override { return false; }
  bool key(string_t& value) override {
    keys.back() = std::move(value);
    return true;
  }
  bool start_object(size_t) override { return Open(Json(Json::Members{})); }
  bool start_array(size_t) override { return Open(Json(Json::Array{})); }
  bool end_object() override { return Close(); }
  bool end_array() override { return Close(); }
  bool parse_error(size_t, const std::string&, const nlohmann::detail::exception& failure) override {
    error = failure.what();
    return false;
  }

 private:
  // Both stacks grow and shrink together: keys holds, for each open container, the name its next
  // value will get. For arrays it stays unused.
  std::vector<Json> open;
  std::vector<std::string> keys;

  bool Open(Json value) {
    // 400 open containers are allowed and the next one ends the parse. This also bounds the
    // recursion when a parsed value is written or compared.
    if (open.size() >= deepest) {
      error = "nested too deeply";
      return false;
    }
    open.push_back(std::move(value));
    keys.emplace_back();
    return true;
  }
  bool Close() {
    // The finished container has to leave the stack before Put, which adds to whatever is on top:
    // by then that is the parent, or nothing, and the value becomes the root.
    Json value = std::move(open.back());
    open.pop_back();
    keys.pop_back();
    return Put(std::move(value));
  }
  // Doesn't look for an equal key, so doubled members all stay, in the order of the text.
  bool Put(Json value) {
    if (open.empty()) root = std::move(value);
    else if (open.back().IsArray()) open.back().Items().push_back(std::move(value));
    else open.back().Entries().emplace_back(std::move(keys.back()), std::move(value));
    return true;
  }
};

void WriteText(std::string& out, const std::string& text) {
  // The library does the escaping. Broken UTF-8 becomes U+FFFD; by default dump would throw.
  out += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

void WriteValue(std::string& out, const Json& value, int indent, int depth) {
  // A negative indent puts everything on one line; 0 still breaks lines, without blanks.
  auto line = [&](int d) {
    if (indent >= 0) out.append(1, '\n').append(static_cast<size_t>(indent * d), ' ');
  };
  switch (value.Type()) {
    case Json::Kind::Null:
      out += "null";
      return;
    case Json::Kind::Bool:
      out += value.Bool() ? "true" : "false";
      return;
    case Json::Kind::Number:
      out += value.Text();
      return;
    case Json::Kind::Text:
      WriteText(out, value.Text());
      return;
    case Json::Kind::Array: {
      out += '[';
      bool first = true;
      for (const Json& item : value.Items()) {
        if (!std::exchange(first, false)) out += ',';
        line(depth + 1);
        WriteValue(out, item, indent, depth + 1);
      }
      // Without items there is no line break, so an empty array is "[]" at any indent.
      if (!first) line(depth);
      out += ']';
      return;
    }
    case Json::Kind::Object: {
      out += '{';
      bool first = true;
      for (const auto& [key, item] : value.Entries()) {
        if (!std::exchange(first, false)) out += ',';
        line(depth + 1);
        WriteText(out, key);
        out += indent >= 0 ? ": " : ":";
        WriteValue(out, item, indent, depth + 1);
      }
      if (!first) line(depth);
      out += '}';
    }
  }
}

std::optional<double> ReadNumber(std::string_view text) {
  while (!text.empty() && (text.front() == ' ' || text.front() == '+')) text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  double value = 0;
  // from_chars knows no leading blank or plus, hence the trimming above, and it ignores the
  // locale, so the point is always the decimal sign. The number must fill the whole text: "12px"
  // gives nothing.
  auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (text.empty() || fault != std::errc() || end != text.data() + text.size()) return {};
  return value;
}

}  // namespace

Json::Json(long long value) : kind(Kind::Number), text(std::to_string(value)) {}
Json::Json(float value) : kind(Kind::Number), text(Shortest(value)) {}
Json::Json(double value) : kind(Kind::Number), text(Shortest(value)) {}
Json::Json(const Decimal& value) : kind(Kind::Number), text(value.Trimmed().Text()) {}
Json::Json(Array values) : kind(Kind::Array), array(std::move(values)) {}
Json::Json(Members values) : kind(Kind::Object), members(std::move(values)) {}

// The text is not checked, and WriteValue puts it out as it is, so the caller must pass a valid
// JSON number.
Json Json::Number(std::string text) {
  Json json;
  json.kind = Kind::Number;
  json.text = std::move(text);
  return json;
}

std::optional<Json> Json::Parse(std::string_view text, std::string* error) {
  Builder builder;
  // The last two arguments refuse anything after the value and allow comments.
  if (nlohmann::ordered_json::sax_parse(text, &builder, nlohmann::detail::input_format_t::json, true, true))
    return std::move(builder.root);
  if (error) *error = builder.error;
  return {};
}

std::string Json::Write(int indent) const {
  std::string out;
  WriteValue(out, *this, indent, 0);
  return out;
}

bool Json::Bool(bool fallback) const {
  switch (kind) {
    case Kind::Bool:
      return truth;
    case Kind::Number:
      return Double() != 0;
    case Kind::Text:
      // Only these spellings count; "yes" or an empty text gives the fallback.
      if (text == "true" || text == "True" || text == "1") return true;
      if (text == "false" || text == "False" || text == "0") return false;
      return fallback;
    default:
      return fallback;
  }
}

long long Json::Int(long long fallback) const {
  if (kind == Kind::Bool) return truth;
  if (kind != Kind::Number && kind != Kind::Text) return fallback;
  long long whole = 0;
  // Whole numbers are read directly first, since a double would round 9007199254740993 to its
  // neighbour. What remains, such as "2.7" or "1e3", goes through a double and is rounded to 3 and
  // 1000.
  auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), whole);
  if (fault == std::errc() && end == text.data() + text.size()) return whole;
  auto number = ReadNumber(text);
  // llrint has no defined result beyond the range of long long, which ends a little above 9.2e18.
  // The comparison is negated so that NaN, for which it is false, takes the fallback too.
  if (!number || !(std::abs(*number) < 9.2e18)) return fallback;
  return std::llrint(*number);
}

double Json::Double(double fallback) const {
  if (kind == Kind::Bool) return truth;
  if (kind != Kind::Number && kind != Kind::Text) return fallback;
  return ReadNumber(text).value_or(fallback);
}

std::string Json::Text(std::string_view fallback) const {
  if (kind == Kind::Text || kind == Kind::Number) return text;
  if (kind == Kind::Bool) return truth ? "true" : "false";
  return std::string(fallback);
}

const Json* Json::Find(std::string_view key) const {
  // The first of doubled members wins. For anything but an object the members are empty and
  // nothing is found.
  for (const auto& [name, value] : members)
    if (name == key) return &value;
  return nullptr;
}

const Json* Json::FindAnyCase(std::string_view key) const {
  // Folds only A to Z; other letters must match byte for byte.
  auto small = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 'a' - 'A') : c; };
  auto same = [&](char a, char b) { return a == b || small(a) == small(b); };
  // An exact match wins wherever it stands: with "Symb" before "symb", the key "symb" finds the
  // second. Without one, the first similar name is taken.
  const Json* similar = nullptr;
  for (const auto& [name, value] : members) {
    if (name.size() != key.size() || !std::equal(name.begin(), name.end(), key.begin(), same)) continue;
    if (name == key) return &value;
    if (!similar) similar = &value;
  }
  return similar;
}

const Json& Json::operator[](std::string_view key) const {
  const Json* found = Find(key);
  return found ? *found : nothing;
}

const Json& Json::operator[](size_t index) const { return index < array.size() ? array[index] : nothing; }

// Null, numbers and texts have no members, so their size is 0.
size_t Json::Size() const { return kind == Kind::Array ? array.size() : members.size(); }
const Json::Array& Json::Items() const { return array; }
const Json::Members& Json::Entries() const { return members; }

Json& Json::At(std::string_view key) {
  // A value of another kind is lost here and becomes an empty object. An absent key is then added
  // with null, so the caller has something to assign to.
  if (kind != Kind::Object) *this = Json(Members{});
  for (auto& [name, value] : members)
    if (name == key) return value;
  return members.emplace_back(std::string(key), Json()).second;
}

Json& Json::Set(std::string_view key, Json value) {
  At(key) = std::move(value);
  return *this;
}

void Json::Remove(std::string_view key) {
  // Takes out every member of that name; removing just the first would bring a doubled one to
  // light.
  std::erase_if(members, [&](const Member& member) { return member.first == key; });
}

void Json::Add(Json value) {
  // As in At, a value of another kind gives way to an empty array.
  if (kind != Kind::Array) *this = Json(Array{});
  array.push_back(std::move(value));
}

bool operator==(const Json& a, const Json& b) {
  if (a.kind != b.kind) return false;
  switch (a.kind) {
    case Json::Kind::Null:
      return true;
    case Json::Kind::Bool:
      return a.truth == b.truth;
    case Json::Kind::Number:
      // 1 and 1.0 are equal although their texts differ.
      return a.text == b.text || a.Double() == b.Double();
    case Json::Kind::Text:
      return a.text == b.text;
    case Json::Kind::Array:
      return a.array == b.array;
    case Json::Kind::Object:
      // The order of members doesn't count, unlike that of array items: each is looked up by name
      // in the other object.
      return a.members.size() == b.members.size() &&
             std::all_of(a.members.begin(), a.members.end(), [&](const auto& m) {
               const Json* other = b.Find(m.first);
               return other && *other == m.second;
             });
  }
  return false;
}

}  // namespace engine
