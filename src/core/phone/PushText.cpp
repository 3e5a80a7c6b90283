#include "core/phone/PushText.h"

#include "engine/base/Text.h"

namespace core {
namespace {

std::string Without(std::string_view text, std::string_view what) { return Replace(text, what, ""); }

}  // namespace

TextMap ParseAndroidDataPushWithJson(std::string_view text) {
  std::string inner = Trim(text);
  if (inner.starts_with('{') && inner.ends_with('}') && inner.size() > 1) inner = inner.substr(1, inner.size() - 2);
  TextMap map;
  auto add = [&](std::string_view piece) {
    size_t equals = piece.find('=');
    if (equals == piece.npos) return;
    if (std::string key = Trim(piece.substr(0, equals)); !key.empty()) map[key] = Trim(piece.substr(equals + 1));
  };
  int depth = 0;
  size_t start = 0;
  for (size_t i = 0; i < inner.size(); ++i) {
    char c = inner[i];
    depth += (c == '[' || c == '{') - (c == ']' || c == '}');
    if (c != ',' || depth != 0) continue;
    add(std::string_view(inner).substr(start, i - start));
    start = i + 1;
  }
  add(std::string_view(inner).substr(start));
  return map;
}

TextMap ParseAndroidPushJson(std::string_view text) {
  TextMap map;
  for (const std::string& piece : Split(text, "\",\"")) {
    auto parts = Split(piece, "\":\"");
    if (parts.size() > 1) map[Without(Without(parts[0], " "), "{\"")] = Without(parts[1], "\"}");
  }
  return map;
}

TextMap ParseAndroidDataPush(std::string_view text) {
  TextMap map;
  for (const std::string& piece : Split(text, ",")) {
    auto parts = Split(piece, "=");
    if (parts.size() > 1) map[Without(Without(parts[0], " "), "{")] = Without(Without(parts[1], "\\"), "}");
  }
  return map;
}

}  // namespace core
