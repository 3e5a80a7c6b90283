#include <cstdlib>

#include "engine/files/Files.h"
#include "standin/House.h"

// Two content servers that hold the same, for clients that don't bring their games along. The scene "packages" tells of
// them.
namespace standin {
namespace {

// Whoever has the beginning asks for the rest: "bytes=1000-".
Reply Part(std::string bytes, const std::string& range) {
  constexpr std::string_view unit = "bytes=";
  if (!range.starts_with(unit)) return {200, std::move(bytes)};
  size_t from = std::strtoull(range.c_str() + unit.size(), nullptr, 10);
  if (from >= bytes.size()) return {416, ""};
  return {206, bytes.substr(from)};
}

const bool packages = House::Open([](House& house) {
  auto serve = [&house](const Call& call) -> Reply {
    std::string name = call.path.substr(call.path.find('/', 1) + 1);
    auto bytes = name.find("..") == name.npos ? engine::ReadFile(house.content / name) : std::nullopt;
    if (!bytes) return {404, ""};
    return Part(std::move(*bytes), call.Header("Range"));
  };
  for (const char* server : {"GET /content/", "GET /mirror/"})
    for (const char* names : {"*", "*/*"}) house.Serve(std::string(server) + names, serve);
  house.Page("GET /update", [](const Call&) {
    return WritePage("Marquell", "A real casino has its new version here. · У настоящего казино здесь новая версия.");
  });
});

}  // namespace
}  // namespace standin
