#include "engine/device/OpenOutside.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cctype>
#include <cstdlib>
#include <set>
#include <thread>

#include "engine/base/Log.h"
#include "engine/data/Assets.h"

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

}  // namespace

bool MayOpenOutside(std::string_view address) {
  bool plain = std::none_of(address.begin(), address.end(),
                            [](char c) { return static_cast<unsigned char>(c) <= ' ' || c == 127; });
  return plain && AllowedSchemes().contains(SchemeOf(address));
}

bool OpenOutside(const std::string& address) {
  if (!MayOpenOutside(address)) {
    MQLogger::LogWarning("a link of the kind \"" + SchemeOf(address) + "\" is not opened");
    return false;
  }
  const char* given = std::getenv("MARQUELL_OPENER");  // a program that takes the address
  return StartProgram(given && *given ? given : "xdg-open", address);
}

bool StartProgram(std::string program, std::string argument) {
  char* arguments[] = {program.data(), argument.data(), nullptr};
  pid_t child = 0;
  if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0) {
    MQLogger::LogWarning(program + " can't be started");
    return false;
  }
  std::thread([child] { waitpid(child, nullptr, 0); }).detach();
  return true;
}

}  // namespace engine
