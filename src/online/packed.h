#pragma once
#include "engine/formats/bytes.h"
#include "engine/formats/messagepack.h"

namespace online {
// Puts a record into JSON as one text: its MessagePack in Base64.
template <class T>
struct Packed {
  T record;

  static constexpr std::string_view form = "a record in Base64";
  std::string print() const { return toBase64(toMessagePack(record)); }
  // Throws if the text is invalid: if this returned false, the error message would give no reason.
  bool parse(std::string_view text) {
    record = fromMessagePack<T>(fromBase64(text));
    return true;
  }
};
}  // namespace online
