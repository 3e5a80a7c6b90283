/*
 * Builds a WAV file in memory: header, samples, and last the outer size.
 */
#pragma once
#include <cmath>
#include <cstdint>
#include <string>

#include "engine/Layers.h"

// A mono tone of 16 bits at 8000 Hz.
inline std::string Wave(double seconds) {
  // In bytes, two per sample: 0.5 seconds make 4000 samples, so 8000.
  auto count = static_cast<uint32_t>(seconds * 8000) * 2;
  std::string file = "RIFF....WAVEfmt \x10";
  auto add = [&](uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) file += static_cast<char>(value >> (8 * i));
  };
  // The upper three bytes of the chunk's length, 16, whose lowest ends the text above.
  add(0, 3);
  add(1, 2);
  add(1, 2);
  add(8000, 4);
  add(16000, 4);
  add(2, 2);
  add(16, 2);
  file += "data";
  add(count, 4);
  for (uint32_t i = 0; i < count / 2; ++i) add(static_cast<uint16_t>(static_cast<int>(9000 * std::sin(i * 0.3))), 2);
  for (int i = 0; i < 4; ++i) file[4 + i] = static_cast<char>((file.size() - 8) >> (8 * i));
  return file;
}
