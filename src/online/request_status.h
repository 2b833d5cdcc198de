#pragma once
#include <cstdint>
#include <string>

#include "engine/fields/fields.h"

namespace online {
ENUM(ErrorCode, None = -1, Unknown, TimeOut, InvalidSession = 3, SaveDataForIncorrectMode = 10402,
     CloudUnknownID1 = 12000, CloudUnknownID2)

// How a request to the game server has ended.
struct RequestStatus {
  online::ErrorCode ErrorCode = online::ErrorCode::None;
  FreeText Description = {};
  int64_t HttpStatusCode = 0;
  FIELDS(HttpStatusCode, ErrorCode, Description)
};
}  // namespace online
