#include "engine/base/Enum.h"

namespace engine {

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
  auto found = names.find(value);
  return found == names.end() ? std::to_string(value) : std::string(found->second);
}

std::optional<long long> EnumIndex::Value(std::string_view text) const {
  if (auto found = values.find(text); found != values.end()) return found->second;
  long long number = 0;
  auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (text.empty() || fault != std::errc() || end != text.data() + text.size()) return {};
  return number;
}

}  // namespace engine
