#include "core/MaskSecrets.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "engine/base/LogMask.h"
#include "engine/base/Text.h"

namespace core {
namespace {

constexpr size_t loggedBytes = 4000;
constexpr std::string_view blanks = " \t\r\n";
// Besides tokens and passwords. What forms ask for is "FULL_NAME" there and "fullName" elsewhere. Links open purchases,
// payments, and photos that he has sent in. A comment is what he writes as he closes his account.
constexpr std::string_view secretKeys[] = {"fingerprint",   "code",     "confirmcode", "smscode",   "verificationcode",
                                           "authorization", "eripdata",  // cards, accounts
                                           "firstname",     "lastname", "fullname",    "city",      "address",
                                           "birthdate",     "fio",      "addinfo",     "supportid", "url",
                                           "link",          "wallet",   "wallets",     "imageurl",  "comment"};

// The word that is written in quotes before a colon.
std::string_view KeyBefore(std::string_view text, size_t colon) {
  size_t quote = text.find_last_not_of(blanks, colon ? colon - 1 : 0);
  if (quote == text.npos || text[quote] != '"') return {};
  size_t end = quote;
  while (end > 0 && text[end - 1] == '\\') --end;  // a key inside a text
  size_t start = end;
  while (start > 0 && (std::isalnum(static_cast<unsigned char>(text[start - 1])) || text[start - 1] == '_')) --start;
  return text.substr(start, end - start);
}

// The place of the value's first and last character: without its quotes, to the end of a text that was cut.
std::pair<size_t, size_t> ValueAfter(std::string_view text, size_t colon) {
  size_t start = std::min(text.find_first_not_of(blanks, colon + 1), text.size());
  size_t quote = std::min(text.find_first_not_of('\\', start), text.size());
  if (quote == text.size() || text[quote] != '"') {
    if (start < text.size() && text[start] == '{') return {start, start};  // its own keys count
    if (start < text.size() && text[start] == '[') return {start + 1, std::min(text.find(']', start), text.size())};
    return {start, std::min(text.find_first_of(",}] \t\r\n\\", start), text.size())};
  }
  size_t depth = quote - start;  // the backslashes before each quote of this value
  for (size_t end = text.find('"', quote + 1); end != text.npos; end = text.find('"', end + 1)) {
    size_t before = end;
    while (text[before - 1] == '\\') --before;
    if (end - before <= depth) return {quote + 1, before};
  }
  return {quote + 1, text.size()};
}

}  // namespace

std::string ForLog(std::string_view body) { return MaskSecrets(body.substr(0, loggedBytes)); }

// As it was before it was escaped, so that what is to be masked is found.
std::string PathForLog(std::string_view path) {
  std::string shown = Masked(Replace(Replace(path, "%2B", "+"), "%40", "@"));
  constexpr std::string_view wallets = "/wallets/";  // its number follows
  const size_t found = shown.find(wallets);
  if (found == shown.npos) return shown;
  const size_t start = found + wallets.size();
  return shown.replace(start, std::min(shown.find('/', start), shown.size()) - start, "***");
}

bool IsSecretKey(std::string_view key) {
  std::string name = Replace(Lower(key), "_", "");
  return name.find("token") != name.npos || name.find("password") != name.npos ||
         std::ranges::find(secretKeys, name) != std::end(secretKeys);
}

std::string MaskSecrets(std::string_view text) {
  std::string masked;
  size_t copied = 0;
  for (size_t colon = text.find(':'); colon != text.npos; colon = text.find(':', colon + 1)) {
    if (!IsSecretKey(KeyBefore(text, colon))) continue;
    auto [start, end] = ValueAfter(text, colon);
    if (start == end) continue;
    masked.append(text.substr(copied, start - copied)).append("***");
    copied = end;
    colon = end - 1;
  }
  return masked.append(text.substr(copied));
}

}  // namespace core
