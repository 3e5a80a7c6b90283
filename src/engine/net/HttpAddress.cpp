#include "engine/net/HttpAddress.h"

#include <curl/curl.h>

#include "engine/net/Http.h"

namespace engine {

HttpAddress HttpAddress::Read(const std::string& text) {
  HttpAddress address;
  CURLU* url = curl_url();
  auto read = [&](CURLUPart part, std::string& into) {
    char* value = nullptr;
    if (curl_url_get(url, part, &value, CURLU_DEFAULT_PORT) == CURLUE_OK && value) into = value;
    curl_free(value);
  };
  if (curl_url_set(url, CURLUPART_URL, text.c_str(), 0) == CURLUE_OK) {
    read(CURLUPART_SCHEME, address.scheme);
    read(CURLUPART_HOST, address.host);
    read(CURLUPART_PORT, address.port);
  }
  curl_url_cleanup(url);
  return address;
}

bool HttpAddress::IsAllowed() const { return scheme == "https" || (scheme == "http" && IsLoopbackHost(host)); }

}  // namespace engine
