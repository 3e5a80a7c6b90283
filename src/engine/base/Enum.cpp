/*
 * Translates between the numbers and names of enumerations, including members that data add while
 * the program runs. The table built from the code stays constant; additions lie in a second table,
 * found by the address of the first. A lookup tries the built-in table, then the added one, and
 * falls back on plain digits.
 */
#include <charconv>
#include <map>
#include <system_error>

#include "engine/base/EnumNames.h"

#include <fmt/format.h>

#include "engine/base/Log.h"

namespace engine {
namespace {

struct Additions {
  EnumIndex names;
  void (*read)() = nullptr;
};

// A map keeps its entries in place, so references stay valid when `read` adds entries during a
// lookup.
std::map<const EnumIndex*, Additions>& Added() {
  static std::map<const EnumIndex*, Additions> added;
  return added;
}

const EnumIndex* Find(const EnumIndex* index) {
  auto added = Added().find(index);
  if (added == Added().end()) return nullptr;
  if (added->second.read) added->second.read();
  return &added->second.names;
}

}  // namespace

void ReadIntoEnum(const EnumIndex& index, void (*read)()) { Added()[&index].read = read; }

void AddToEnum(const EnumIndex& index, long long value, std::string_view name, std::string_view file) {
  EnumIndex& added = Added()[&index].names;
  // Both tables are checked for both number and name before anything is written, so a clash leaves
  // the additions as they were.
  for (const EnumIndex* one : {&index, &std::as_const(added)}) {
    if (one->names.contains(value))
      return MQLogger::LogError(
          fmt::format("{}: {} is the number of {}; choose another", file, value, one->Name(value)));
    if (auto taken = one->values.find(name); taken != one->values.end())
      return MQLogger::LogError(fmt::format("{}: {} exists with the number {}", file, name, taken->second));
  }
  // The tables hold only views, so the text behind them must not go away.
  std::string_view kept = *new std::string(name);  // as long as the process, like the others
  added.names[value] = kept;
  added.values[kept] = value;
}

std::vector<std::pair<int, std::string_view>> SplitEnum(std::string_view members) {
  std::vector<std::pair<int, std::string_view>> result;
  int value = -1;
  while (!members.empty()) {
    auto comma = members.find(',');
    auto member = members.substr(0, comma);
    members = comma == members.npos ? std::string_view() : members.substr(comma + 1);

    auto start = member.find_first_not_of(' ');
    if (start == member.npos) continue;  // a comma after the last one
    member.remove_prefix(start);
    // Counts on from the member before, as the language does: "A = 1, B" gives 1 and 2, and a
    // first member without a number gets 0.
    ++value;
    if (auto equals = member.find('='); equals != member.npos) {
      auto number = member.substr(member.find_first_not_of(' ', equals + 1));
      std::from_chars(number.data(), number.data() + number.size(), value);
    }
    result.emplace_back(value, member.substr(0, member.find_first_of(" =")));
  }
  return result;
}

std::string EnumIndex::Name(long long value) const {
  if (auto found = names.find(value); found != names.end()) return std::string(found->second);
  const EnumIndex* added = Find(this);
  // Goes one level deep at most: the added table is itself no key in `Added`, so its own `Find`
  // gives null.
  return added ? added->Name(value) : std::to_string(value);
}

std::optional<long long> EnumIndex::Value(std::string_view text) const {
  if (auto found = values.find(text); found != values.end()) return found->second;
  if (const EnumIndex* added = Find(this)) return added->Value(text);
  long long number = 0;
  auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The number must fill the whole text, so "12x" gives nothing; whether a member has that number
  // isn't checked.
  if (text.empty() || fault != std::errc() || end != text.data() + text.size()) return {};
  return number;
}

}  // namespace engine
