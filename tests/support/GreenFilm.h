#pragma once
#include <string>

// Half a second of plain green.
inline std::string GreenFilm() {
  std::string film = "YUV4MPEG2 W64 H36 F10:1 Ip A1:1 C420jpeg\n";
  for (int frame = 0; frame < 5; ++frame)
    film += "FRAME\n" + std::string(64 * 36, '\x91') + std::string(32 * 18, '\x36') + std::string(32 * 18, '\x22');
  return film;
}
