#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/Event.h"

namespace engine {

// A web page of our own, from a folder below assets/, for a browser on this machine; without a folder it only leads on.
// It is served on a free port of the loopback, below an address that can't be guessed; the page speaks to us with
// fetch("say?close", {method: "POST"}). Other users of this machine aren't answered.
class LocalPage : public Owner {
 public:
  explicit LocalPage(std::string folder) : folder(std::move(folder)) {}
  ~LocalPage() override { Close(); }

  // Where a browser finds it, once; empty when this machine has no port for it. Only the browser learns the query:
  // anybody may read a program's arguments.
  std::string Serve(const std::string& file, const std::string& query);
  void Close();                 // the page is no longer answered
  std::string Address() const;  // up to the folder, with a slash at its end
  Event<std::string> Said;

  static inline std::filesystem::path connections = "/proc/net";  // where the system lists them, and whose they are

 private:
  struct Visit {
    int socket;
    std::string request;
    double since;
  };
  bool Listen();
  bool IsOwn(int visitor) const;
  void Poll();
  void Answer(const Visit& visit);

  std::string folder, secret;
  std::string first;  // where the browser is sent, once
  int listener = -1, port = 0;
  std::vector<Visit> visits;
};

// Opens an address that is for the player alone: it signs him in, or holds what he has won. The browser gets another
// one, which leads there once. False as for `OpenOutside`.
bool OpenPrivately(const std::string& address);

}  // namespace engine
