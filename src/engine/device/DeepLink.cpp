#include "engine/device/DeepLink.h"

#include <poll.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

// A socket in a folder that is the player's alone. Clients with other data have another.
sockaddr_un Door() {
  const char* own = std::getenv("XDG_RUNTIME_DIR");
  std::filesystem::path folder = own && *own ? std::filesystem::path(own) : UserFolder();
  std::string file = folder / ("marquell-" + HashText(UserFolder().string()).substr(0, 16));
  sockaddr_un place{AF_UNIX, {}};
  if (file.size() >= sizeof place.sun_path) file = "/dev/null/too-long";  // where nobody can listen or be heard
  file.copy(place.sun_path, file.size());
  return place;
}

int OpenSocket() { return socket(AF_UNIX, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0); }

constexpr int answerTime = 2000;  // milliseconds; one that is hidden draws and listens less often

ino_t PlaceOf(const std::string& file) {
  struct stat found{};
  return stat(file.c_str(), &found) == 0 ? found.st_ino : 0;
}

}  // namespace

DeepLink& DeepLink::Shared() {
  static DeepLink shared;
  return shared;
}

DeepLink::~DeepLink() {
  if (listener < 0) return;
  close(listener);
  if (PlaceOf(file) == place) unlink(file.c_str());
}

bool DeepLink::IsHandedOver() const {
  const sockaddr_un place = Door();
  int line = OpenSocket();
  const sockaddr_un own{AF_UNIX, {}};  // the system finds a name for it, to which the answer goes
  const std::string said = "open " + address;
  bool isSent = bind(line, reinterpret_cast<const sockaddr*>(&own), sizeof own.sun_family) == 0 &&
                sendto(line, said.data(), said.size(), MSG_NOSIGNAL, reinterpret_cast<const sockaddr*>(&place),
                       sizeof place) == static_cast<ssize_t>(said.size());
  pollfd answer{line, POLLIN, 0};
  bool isHeard = isSent && poll(&answer, 1, answerTime) == 1;
  close(line);
  return isHeard;
}

void DeepLink::Listen() {
  const sockaddr_un place = Door();
  std::error_code error;
  std::filesystem::create_directories(std::filesystem::path(place.sun_path).parent_path(), error);
  file = place.sun_path;
  unlink(place.sun_path);  // what a client has left that didn't end well
  listener = OpenSocket();
  if (bind(listener, reinterpret_cast<const sockaddr*>(&place), sizeof place) == 0) {
    this->place = PlaceOf(file);
    return;
  }
  MQLogger::LogWarning("links that are opened later won't reach this client");
  close(std::exchange(listener, -1));
}

void DeepLink::Poll() {
  char said[4096];
  sockaddr_un from{};
  socklen_t length = sizeof from;
  for (ssize_t got; listener >= 0 &&
                    (got = recvfrom(listener, said, sizeof said, 0, reinterpret_cast<sockaddr*>(&from), &length)) > 0;
       length = sizeof from) {
    std::string_view text(said, static_cast<size_t>(got));
    if (!text.starts_with("open ")) continue;
    sendto(listener, "heard", 5, MSG_NOSIGNAL, reinterpret_cast<const sockaddr*>(&from), length);
    if (text.size() > 5) address = text.substr(5);
    Again.Raise();
  }
}

}  // namespace engine
