#include "engine/system/address.h"

#include <curl/curl.h>
#include <memory>

#include "engine/formats/bytes.h"
#include "engine/formats/utf8.h"

std::optional<Address> parseUrl(std::string_view address) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), &curl_url_cleanup);
  if (curl_url_set(url.get(), CURLUPART_URL, escapeInvalidUrlCharacters(address).c_str(), CURLU_GUESS_SCHEME))
    return {};
  const auto part = [&url](CURLUPart which) {
    char* text = nullptr;
    const bool isThere = !curl_url_get(url.get(), which, &text, CURLU_NO_DEFAULT_PORT);
    const std::unique_ptr<char, decltype(&curl_free)> held(text, &curl_free);
    return lowerCase(isThere ? text : "");
  };
  return Address{part(CURLUPART_SCHEME), part(CURLUPART_HOST), part(CURLUPART_PORT)};
}

std::string escapeInvalidUrlCharacters(std::string_view url) {
  std::string result;
  for (const char c : url) {
    static constexpr char digits[] = "0123456789ABCDEF";
    if (c > ' ' && c < '\x7f')
      result += c;
    else
      result.append(1, '%').append(1, digits[c >> 4 & 15]).append(1, digits[c & 15]);
  }
  return result;
}

std::string urlQuery(const Json::Object& arguments) {
  std::string query;
  for (const auto& [name, value] : arguments) {
    const auto* text = value.as<std::string>();
    query += (query.empty() ? "?" : "&") + urlEncode(name) + "=" + urlEncode(text ? *text : value.text());
  }
  return query;
}
