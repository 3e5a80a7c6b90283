#pragma once
#include <chrono>
#include <ctime>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/Layers.h"

namespace standin {

// One request as it arrived.
struct Call {
  std::string method, path, query, body;
  std::vector<std::pair<std::string, std::string>> headers;

  std::string Header(std::string_view name) const;  // in any case; empty when absent
  std::string Token() const;                        // what follows "Bearer "
  std::string Route() const { return method + " " + path; }
};

struct Ear;

struct Reply {
  enum class Sent { Whole, Cut, Silence, Dropped };

  int status = 200;
  std::string body = "{}";
  std::chrono::milliseconds delay{0};
  std::string held;         // until this is released
  Sent sent = Sent::Whole;  // Cut: half the body, then the line breaks. Silence: nothing until the caller hangs up
  std::shared_ptr<const Ear> socket = {};  // the connection becomes a web socket
  std::string type = "application/json";
  std::time_t date = 0;  // 0: it isn't told
};

// One client's web socket. Text sent to one that is gone is lost.
class Wire {
 public:
  void Send(std::string text) const;
  void Close(int code = 1000, std::string reason = {}) const;  // 1006: without a word
  friend auto operator<=>(const Wire& a, const Wire& b) { return a.id <=> b.id; }
  friend bool operator==(const Wire& a, const Wire& b) { return a.id == b.id; }

 private:
  friend class HttpServer;
  struct End;
  std::weak_ptr<End> end;
  size_t id = 0;
};

// What is done when something happens on a web socket. Whatever isn't set is ignored.
struct Ear {
  std::function<void(const Wire&)> opened, closed;
  std::function<void(const Wire&, const std::string&)> heard;
};

// Answers HTTP on 127.0.0.1, on a thread of its own. The handler runs on that thread, one call at a time.
class HttpServer {
 public:
  using Handler = std::function<Reply(const Call&)>;

  HttpServer(int port, Handler handler);  // port 0 takes a free one; a taken port throws
  ~HttpServer();                          // hangs up on everybody, also in the middle of an answer

  int Port() const;
  void Release(const std::string& held);                                     // or all
  void After(std::chrono::milliseconds time, std::function<void()> action);  // on its thread

 private:
  struct Line;
  struct Desk;
  std::unique_ptr<Desk> desk;
};

}  // namespace standin
