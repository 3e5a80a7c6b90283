#include <set>

#include "engine/net/WebSocket.h"

#include <gtest/gtest.h>

#include "standin/HttpServer.h"
#include "support/Frames.h"

using namespace engine;

// A line lasts until somebody ends it: it comes back when it breaks, with the address of that moment.
TEST(WebSocket, CarriesTextsAndComesBackUntilItIsClosed) {
  World world;
  std::mutex guard;
  std::string visits;
  std::set<standin::Wire> wires;
  auto ear = std::make_shared<standin::Ear>();
  ear->opened = [&](const standin::Wire& wire) {
    std::lock_guard lock(guard);
    wires.insert(wire);
  };
  ear->heard = [](const standin::Wire& wire, const std::string& text) {
    if (text == "leave") wire.Close(4001, "MULTIPLE_ACTIVE_SESSIONS");
    else wire.Send("echo " + text);
  };
  auto open = [&](int port) {
    return std::make_unique<standin::HttpServer>(port, [&, ear](const standin::Call& call) {
      std::lock_guard lock(guard);
      visits += call.query + " ";
      EXPECT_EQ(call.Header("User-Agent"), "okhttp");  // some firewalls want one
      return standin::Reply{.socket = ear};
    });
  };
  auto server = open(0);
  int port = server->Port(), attempt = 0;

  WebSocket line;
  line.firstPause = line.longestPause = 0.05;
  std::string told;
  line.Opened.Subscribe(&line, [&] { told += "open "; });
  line.Received.Subscribe(&line, [&](const std::string& text) { told += text + " "; });
  line.Closed.Subscribe(&line, [&](int code, const std::string& reason) {
    if (told.find("broken") == told.npos || code != WebSocket::broken)
      told += code == WebSocket::broken ? "broken " : std::to_string(code) + " " + reason;
  });
  auto heard = [&](const std::string& wanted) {
    bool came = RunUntil(world, [&] { return told.ends_with(wanted); });
    EXPECT_TRUE(came) << told;
    told.clear();
  };
  line.Open([&] { return "ws://127.0.0.1:" + std::to_string(port) + "/ws?token=" + std::to_string(++attempt); });
  heard("open ");
  line.Send("a");
  line.Send(std::string(100'000, 'b'));
  heard("echo a echo " + std::string(100'000, 'b') + " ");

  server.reset();
  heard("broken ");
  server = open(port);
  heard("open ");
  EXPECT_GT(attempt, 1);
  EXPECT_TRUE(visits.starts_with("token=1 ") && visits.ends_with("token=" + std::to_string(attempt) + " ")) << visits;

  line.Send("leave");
  heard("4001 MULTIPLE_ACTIVE_SESSIONS");
  EXPECT_FALSE(line.IsWanted());

  line.Open([&] { return "ws://localhost:" + std::to_string(port) + "/ws"; });  // its IPv6 address leads nowhere
  heard("open ");
  line.Close();
  line.Send("nobody hears this");
  world.Run(0.2f);
  EXPECT_EQ(told, "");
  line.Open([] { return std::string("ws://example.org/ws"); });  // not in the clear
  EXPECT_FALSE(line.IsWanted());
}
