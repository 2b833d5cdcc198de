#pragma once
#include "engine/formats/bytes.h"
#include "engine/formats/messagepack.h"

namespace online {
// A record that travels as text, where its surroundings are JSON: its MessagePack in Base64.
template <class T>
struct Packed {
  T record;

  static constexpr std::string_view form = "a record in Base64";
  std::string print() const { return toBase64(toMessagePack(record)); }
  bool parse(std::string_view text) {  // what does not fit throws, and says why: nobody can read the text
    record = fromMessagePack<T>(fromBase64(text));
    return true;
  }
};
}  // namespace online
