#pragma once
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <string>

#include "engine/scene/World.h"

// What a browser on this machine gets, while the world goes on. `connected` hears the port it comes from.
inline std::string Browse(engine::World& world, const std::string& method, const std::string& address,
                          const std::function<void(int port)>& connected = {}) {
  size_t colon = address.rfind(':'), slash = address.find('/', colon);
  sockaddr_in place{
      AF_INET, htons(static_cast<uint16_t>(std::stoi(address.substr(colon + 1)))), {htonl(INADDR_LOOPBACK)}, {}};
  int one = socket(AF_INET, SOCK_STREAM, 0);
  if (connect(one, reinterpret_cast<sockaddr*>(&place), sizeof place) != 0) {
    close(one);
    return "refused";
  }
  socklen_t size = sizeof place;
  getsockname(one, reinterpret_cast<sockaddr*>(&place), &size);
  if (connected) connected(ntohs(place.sin_port));
  std::string request = method + " " + address.substr(slash) + " HTTP/1.1\r\n\r\n", answer;
  send(one, request.data(), request.size(), MSG_NOSIGNAL);
  char buffer[4096];
  for (int frames = 0; frames < 200000; ++frames) {
    world.Step(0.00001f);  // a frame that moves our clock hardly at all while others work
    ssize_t got = recv(one, buffer, sizeof buffer, MSG_DONTWAIT);
    if (got == 0) break;
    if (got > 0) answer.append(buffer, static_cast<size_t>(got));
  }
  close(one);
  return answer;
}
