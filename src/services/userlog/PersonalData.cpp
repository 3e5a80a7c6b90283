#include "services/userlog/PersonalData.h"

#include <algorithm>

#include "core/MaskSecrets.h"
#include "engine/base/Text.h"

namespace services {
namespace {

bool IsWord(char c) { return IsDigit(c) || IsLatin(c) || c == '_' || static_cast<unsigned char>(c) >= 0x80; }
bool IsWordAt(std::string_view text, size_t place) { return place < text.size() && IsWord(text[place]); }

std::string MaskPhones(std::string_view text, std::string_view code, size_t own) {
  std::string masked(text);
  if (code.empty()) return masked;  // it would take every long number
  for (size_t at = masked.find(code); at != masked.npos; at = masked.find(code, at + 1)) {
    size_t start = at + code.size(), end = start + own;
    if (at > 0 && IsWord(masked[at - 1]) && IsWord(code.front())) continue;
    if (end > masked.size() || IsWordAt(masked, end) || !std::all_of(&masked[start], &masked[start] + own, IsDigit))
      continue;
    masked.replace(start, own, own, '*');
  }
  return masked;
}

// The end of the domain behind an at sign: up to its last part of two to seven letters. 0 when there is none.
size_t DomainEnd(std::string_view text, size_t start) {
  size_t end = start;
  while (end < text.size() && (IsDigit(text[end]) || IsLatin(text[end]) || text[end] == '.' || text[end] == '-')) ++end;
  for (size_t dot = text.rfind('.', end - 1); dot != text.npos && dot > start; dot = text.rfind('.', dot - 1)) {
    size_t last = dot + 1;
    while (last < end && IsLatin(text[last])) ++last;
    if (last - dot > 2 && last - dot < 9 && !IsWordAt(text, last)) return last;
  }
  return 0;
}

std::string MaskMail(std::string_view text) {
  std::string masked;
  size_t copied = 0;
  for (size_t sign = text.find('@'); sign != text.npos; sign = text.find('@', sign + 1)) {
    size_t start = sign, end = DomainEnd(text, sign + 1);
    auto belongs = [](char c) {
      return IsDigit(c) || IsLatin(c) || std::string_view("._%+-").find(c) != std::string_view::npos;
    };
    while (start > copied && belongs(text[start - 1])) --start;
    if (start == sign || end == 0) continue;
    masked.append(text.substr(copied, start - copied)).append("******@****.***");
    copied = end;
  }
  return masked.append(text.substr(copied));
}

}  // namespace

std::string MaskPersonalData(std::string_view text, std::string_view phoneCode, size_t phoneDigits) {
  return MaskMail(MaskPhones(MaskSecrets(text), phoneCode, phoneDigits));
}

}  // namespace services
