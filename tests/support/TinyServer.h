/*
 * Serves HTTP on the loopback address for a test. The constructor binds and listens before it
 * starts the one worker thread, so `url` can be called at once. That thread takes connections one
 * after another and runs the callbacks itself: a slow one holds up the next caller, and whatever
 * it shares with the test needs guarding.
 */
#pragma once
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <string>
#include <thread>
#include <utility>
#include <vector>

// Answers each connection with what `answer` makes of the request's text, then closes it. An empty answer keeps it
// open.
class TinyServer {
 public:
  explicit TinyServer(std::function<std::string(const std::string&)> answer, std::function<void(int)> talk = {})
      : answer(std::move(answer)), talk(std::move(talk)) {
    listener = socket(AF_INET, SOCK_STREAM, 0);
    // Port 0 lets the system pick a free one; getsockname reads it back for `url`.
    sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
    socklen_t size = sizeof address;
    bind(listener, reinterpret_cast<sockaddr*>(&address), size);
    listen(listener, 16);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    worker = std::thread([this] { Run(); });
  }
  ~TinyServer() {
    // Wakes the worker from accept, which then fails and ends its loop; without this, join would
    // wait forever. `open` is read only after the join, since the worker fills it.
    shutdown(listener, SHUT_RDWR);
    worker.join();
    close(listener);
    for (int one : open) close(one);
  }
  std::string url;

  static std::string Ok(const std::string& body) {
    return "HTTP/1.1 200 OK\r\nX-Kind: test\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
  }

  // One request; empty once the caller has hung up.
  static std::string Read(int one) {
    std::string text;
    char buffer[65536];
    // The length is unknown until the blank line has come. With that at 40 and a Content-Length of
    // 5, reading goes on to 40 + 4 + 5 = 49 bytes.
    for (size_t need = std::string::npos; text.size() < need;) {
      ssize_t got = recv(one, buffer, sizeof buffer, 0);
      if (got <= 0) break;
      text.append(buffer, static_cast<size_t>(got));
      size_t end = text.find("\r\n\r\n"), length = text.find("Content-Length: ");
      if (end != text.npos) need = end + 4 + (length < end ? std::stoul(text.substr(length + 16)) : 0);
    }
    return text;
  }

 private:
  void Run() {
    for (int one; (one = accept(listener, nullptr, nullptr)) >= 0;) {
      if (talk) {
        talk(one);
        close(one);
        continue;
      }
      std::string text = answer(Read(one));
      // One send may take only a part. MSG_NOSIGNAL turns a caller's hanging up into an error here
      // instead of a signal that ends the process.
      for (size_t at = 0; at < text.size();) {
        ssize_t sent = send(one, text.data() + at, text.size() - at, MSG_NOSIGNAL);
        if (sent <= 0) break;
        at += static_cast<size_t>(sent);
      }
      if (text.empty()) open.push_back(one);
      else close(one);
    }
  }

  std::function<std::string(const std::string&)> answer;
  std::function<void(int)> talk;  // in place of it, on the bare connection
  int listener = -1;
  std::vector<int> open;
  std::thread worker;
};
