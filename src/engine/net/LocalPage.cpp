#include "engine/net/LocalPage.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <random>
#include <sstream>

#include "engine/data/Assets.h"
#include "engine/device/OpenOutside.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr size_t longestRequest = 16384;
constexpr double timeout = 5;  // seconds for a browser to say what it wants

std::string MakeSecret() {
  std::random_device random;
  std::string secret;
  for (int i = 0; i < 32; ++i) secret += "0123456789abcdef"[random() % 16];
  return secret;
}

std::string_view TypeOf(std::string_view file) {
  if (file.ends_with(".html")) return "text/html; charset=utf-8";
  if (file.ends_with(".js")) return "text/javascript; charset=utf-8";
  if (file.ends_with(".css")) return "text/css; charset=utf-8";
  if (file.ends_with(".png")) return "image/png";
  return "application/octet-stream";
}

}  // namespace

bool LocalPage::Listen() {
  listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
  socklen_t size = sizeof address;
  auto* place = reinterpret_cast<sockaddr*>(&address);
  if (bind(listener, place, size) != 0 || listen(listener, 8) != 0 || getsockname(listener, place, &size) != 0)
    return false;
  port = ntohs(address.sin_port);
  secret = MakeSecret();
  World::Current().Answers.Subscribe(this, &LocalPage::Poll);
  return true;
}

std::string LocalPage::Address() const { return "http://127.0.0.1:" + std::to_string(port) + "/" + secret + "/"; }

std::string LocalPage::Serve(const std::string& file, const std::string& query) {
  Close();
  first = file + query;
  return Listen() ? Address() : "";
}

void LocalPage::Close() {
  for (const Visit& visit : visits) close(visit.socket);
  visits.clear();
  if (listener >= 0) close(std::exchange(listener, -1));
}

// Whoever sees the address in the list of processes could be quicker than the browser. The other end of a connection
// stands in the list from its own side; some browsers make all of theirs in the newer way.
bool LocalPage::IsOwn(int visitor) const {
  sockaddr_in from{};
  socklen_t size = sizeof from;
  if (getpeername(visitor, reinterpret_cast<sockaddr*>(&from), &size) != 0) return false;
  char here[] = "0100007F:0000", there[] = "0100007F:0000";
  std::snprintf(here, sizeof here, "%08X:%04X", htonl(INADDR_LOOPBACK), static_cast<unsigned>(port));
  std::snprintf(there, sizeof there, "%08X:%04X", from.sin_addr.s_addr, static_cast<unsigned>(ntohs(from.sin_port)));
  for (const auto& [file, prefix] : {std::pair("tcp", ""), std::pair("tcp6", "0000000000000000FFFF0000")}) {
    std::istringstream lines(ReadFile(connections / file).value_or(""));
    for (std::string line, number, local, remote, skipped, owner; std::getline(lines, line);) {
      std::istringstream words(line);
      words >> number >> local >> remote >> skipped >> skipped >> skipped >> skipped >> owner;
      if (local == prefix + std::string(there) && remote == prefix + std::string(here))
        return owner == std::to_string(getuid());
    }
  }
  return false;
}

void LocalPage::Poll() {
  if (listener < 0) return;
  for (int one; (one = accept4(listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0;)
    if (IsOwn(one)) visits.push_back({one, {}, Time().real});
    else close(one);
  for (Visit& visit : std::exchange(visits, {})) {
    char buffer[4096];
    ssize_t got = recv(visit.socket, buffer, sizeof buffer, 0);
    if (got > 0) visit.request.append(buffer, static_cast<size_t>(got));
    bool whole = visit.request.find("\r\n\r\n") != std::string::npos;
    bool hopeless = got == 0 || visit.request.size() > longestRequest || Time().real - visit.since > timeout;
    if (!whole && !hopeless) {
      visits.push_back(std::move(visit));
      continue;
    }
    if (whole) Answer(visit);
    close(visit.socket);
  }
}

void LocalPage::Answer(const Visit& visit) {
  std::istringstream line(visit.request);
  std::string method, target, start = "/" + secret + "/";
  line >> method >> target;
  auto send = [&](std::string_view status, std::string_view header = {}, std::string_view body = {}) {
    std::string answer = "HTTP/1.1 " + std::string(status) + "\r\n" + std::string(header) +
                         "Content-Length: " + std::to_string(body.size()) +
                         "\r\nCache-Control: no-store\r\nReferrer-Policy: no-referrer\r\nConnection: close\r\n\r\n" +
                         std::string(body);
    ::send(visit.socket, answer.data(), answer.size(), MSG_NOSIGNAL);
  };
  if (!target.starts_with(start)) return send("404 Not Found");
  std::string name = target.substr(start.size()), query;
  if (size_t mark = name.find('?'); mark != name.npos) {
    query = name.substr(mark + 1);
    name.resize(mark);
  }
  if (name.empty() && !first.empty()) return send("302 Found", "Location: " + std::exchange(first, {}) + "\r\n");
  if (method == "POST" && name == "say") {
    World::Current().Later([page = Ref<LocalPage>(this), query] {
      if (page) page->Said.Raise(query);
    });
    return send("204 No Content");
  }
  auto body = method == "GET" && !folder.empty() ? ReadAssetText(folder + "/" + name) : std::nullopt;
  if (!body) return send("404 Not Found");
  send("200 OK", "Content-Type: " + std::string(TypeOf(name)) + "\r\n", *body);
}

// Only desktops show the addresses of running programs. A phone halts the client as the browser comes, and nobody would
// lead on: there the address itself has to open.
bool OpenPrivately(const std::string& address) {
  if (!MayOpenOutside(address)) return OpenOutside(address);  // which says why not
  static LocalPage& way = *new LocalPage("");
  const std::string once = way.Serve(address, "");
  return OpenOutside(once.empty() ? address : once);
}

}  // namespace engine
