/*
 * Converts bytes to Base64 and back through OpenSSL's block functions, and hashes bytes to 32
 * bits.
 */
#include "engine/base/Codes.h"

#include <openssl/evp.h>

#include <algorithm>

namespace engine {
namespace {

const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

}  // namespace

std::string ToBase64(std::string_view bytes) {
  // Three bytes become four characters, and a rest fills a whole group: 4 bytes need (4 + 2) / 3 *
  // 4 = 8.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // with the zero at its end
  text.resize(EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size())));
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  std::string digits;
  std::ranges::copy_if(text, std::back_inserter(digits),
                       [](char c) { return std::string_view(" \n\r\t").find(c) == std::string_view::npos; });
  size_t padding = digits.size() - (digits.find_last_not_of('=') + 1), end = digits.size() - padding;
  // A single digit left over holds six bits, too few for a byte.
  if (padding > 2 || end % 4 == 1 || digits.find('=') < end) return {};
  digits.resize(end);
  digits.resize((end + 3) / 4 * 4, '=');  // it may have come without
  std::string bytes(digits.size() / 4 * 3, '\0');
  if (EVP_DecodeBlock(Bytes(bytes), Bytes(digits), static_cast<int>(digits.size())) < 0) return {};
  // The decoder counts padding as zero bytes; two real digits give 2 * 3 / 4 = 1 byte.
  bytes.resize(end * 3 / 4);
  return bytes;
}

uint32_t StableHash(std::string_view bytes) {  // FNV-1a
  uint32_t hash = 2166136261u;
  // Without the cast, bytes above 127 would be sign-extended where char is signed.
  for (char c : bytes) hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
  return hash;
}

}  // namespace engine
