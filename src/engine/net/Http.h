#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

struct HttpHeader {
  std::string name, value;
};

// One part of a multipart form.
struct HttpPart {
  std::string name;
  std::string data;
  std::string fileName;  // of an upload; empty for a plain value
  std::string type;      // "image/jpeg"
};

struct HttpRequest {
  std::string method = "GET";  // GET, POST, PUT, PATCH, DELETE
  std::string url;
  std::vector<HttpHeader> headers;
  std::optional<std::string> body;
  std::vector<HttpPart> parts;  // sent as a multipart form in place of the body
  bool once = false;            // a GET that counts: like other methods it is never sent again silently
  double timeout = 29;          // seconds for the whole exchange; 0 for none
  double stall = 0;             // seconds without a byte in either direction; 0 for none
  size_t maxBytes = 32 << 20;   // a longer answer counts as none
};

// Status 0: no connection, a time-out, a refused certificate, an address that isn't allowed, or an answer cut short.
struct HttpAnswer {
  int status = 0;
  std::string body;
  std::vector<HttpHeader> headers;
  std::string error;  // why the status is 0; holds no address and nothing that was sent

  bool IsSuccess() const { return status >= 200 && status < 300; }
  std::string_view Header(std::string_view name) const;  // in any case of letters
};

struct HttpProgress {
  double sent = 0, toSend = 0, received = 0, toReceive = 0;  // bytes; a total is 0 while unknown
};

// Any number of exchanges at once, driven by the frame loop; main thread only. Certificates are always checked, and
// plain http reaches this machine alone, by redirects too.
class Http : public Owner {
 public:
  using Call = uint64_t;  // never 0
  using Done = std::function<void(HttpAnswer)>;
  using Progress = std::function<void(HttpProgress)>;

  static Http& Shared();
  Http();
  ~Http() override;  // what is in flight is dropped without an answer

  // `done` runs once, in the poll of a later frame.
  Call Send(HttpRequest request, Done done, Progress progress = {});
  void Cancel(Call call);  // no answer will come; an ended call is fine
  size_t InFlight() const;

  void Poll();  // once a frame; the world does it after the first `Send`

 private:
  struct State;
  std::unique_ptr<State> state;
};

// "a b&c" -> "a%20b%26c"
std::string EscapeUrl(std::string_view text);
bool IsLoopbackHost(std::string_view host);

}  // namespace engine
