#pragma once
#include "engine/Rooms.h"

namespace standin {

// One request as it arrived.
struct Call {
  std::string method, path, query, body;
  std::vector<std::pair<std::string, std::string>> headers;

  std::string Header(std::string_view name) const;  // in any case; empty when absent
  std::string Token() const;                        // what follows "Bearer "
  std::string Route() const { return method + " " + path; }
};

struct Reply {
  enum class Sent { Whole, Cut, Silence, Dropped };

  int status = 200;
  std::string body = "{}";
  std::chrono::milliseconds delay{0};
  Sent sent = Sent::Whole;  // Cut: half the body, then the line breaks. Silence: nothing until the caller hangs up
};

// Answers HTTP on 127.0.0.1, on a thread of its own. The handler runs on that thread, one call at a time.
class HttpServer {
 public:
  using Handler = std::function<Reply(const Call&)>;

  HttpServer(int port, Handler handler);  // port 0 takes a free one; a taken port throws
  ~HttpServer();                          // hangs up on everybody, also in the middle of an answer

  int Port() const;

 private:
  struct Line;
  struct Desk;
  std::unique_ptr<Desk> desk;
};

}  // namespace standin
