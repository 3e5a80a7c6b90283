#include "engine/device/OpenOutside.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <cctype>
#include <cstdlib>
#include <set>
#include <thread>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/draw/FullScreen.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

std::string SchemeOf(std::string_view address) {
  std::string scheme(address.substr(0, address.find(':')));
  for (char& c : scheme) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
  return scheme.size() < address.size() ? scheme : "";
}

const std::set<std::string>& AllowedSchemes() {
  static const std::set<std::string> schemes = [] {
    std::set<std::string> all = {"http", "https", "tel", "mailto"};
    if (auto json = ReadDataFile("config/links.json"))
      for (const Json& scheme : (*json)["messengers"].Items()) all.insert(scheme.Text());
    return all;
  }();
  return schemes;
}

// The program that hands an address on ends at once, and says whether anything took it. One that lives longer is the
// browser itself.
constexpr double handsOn = 10;  // seconds
constexpr int running = -1;
using Ending = std::shared_ptr<std::atomic<int>>;

void AwaitEnd(const Ending& code, double until, const std::function<void()>& failed) {
  if (*code == 0 || Time().real >= until) return;
  if (*code != running) return failed();
  World::Current().Later([=] { AwaitEnd(code, until, failed); });
}

}  // namespace

bool MayOpenOutside(std::string_view address) {
  bool plain = std::none_of(address.begin(), address.end(),
                            [](char c) { return static_cast<unsigned char>(c) <= ' ' || c == 127; });
  return plain && AllowedSchemes().contains(SchemeOf(address));
}

bool OpenOutside(const std::string& written, std::function<void()> failed) {
  std::string address = Trim(written);
  if (Lower(address).starts_with("www.")) address = "https://" + address;
  const bool isAllowed = MayOpenOutside(address);
  if (!isAllowed) MQLogger::LogWarning("a link of the kind \"" + SchemeOf(address) + "\" is not opened");
  // What opens would stay behind a window that covers the whole screen.
  if (isAllowed) SetFullScreen(false);
  const char* given = std::getenv("MARQUELL_OPENER");  // a program that takes the address
  auto end = std::make_shared<std::atomic<int>>(running);
  const bool isOpening =
      isAllowed && StartProgram(given && *given ? given : "xdg-open", address, [end](int code) { *end = code; });
  if (failed && isOpening) AwaitEnd(end, Time().real + handsOn, failed);
  else if (failed) failed();
  return isOpening;
}

bool StartProgram(std::string program, std::string argument, std::function<void(int code)> ended) {
  char* arguments[] = {program.data(), argument.data(), nullptr};
  pid_t child = 0;
  if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0) {
    MQLogger::LogWarning(program + " can't be started");
    return false;
  }
  std::thread([child, ended = std::move(ended)] {
    int status = 0;
    waitpid(child, &status, 0);
    if (ended) ended(status);
  }).detach();
  return true;
}

}  // namespace engine
