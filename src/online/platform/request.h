#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/fields/fields.h"
#include "engine/formats/json.h"

// The client of the backend platform, which provides accounts, time, remote configuration and messages.
namespace backend {
// Errors of requests to the backend platform. The client itself sets some of them, such as TrivaneTimeOut.
// clang-format off
ENUM(Error, None = 0, ServiceUnavailable = 503, Unknown = 1000, InternalError = 1001, InvalidSession = 1100,
     ExpiredSession = 1101, OldAppVersion = 1150, InvalidFacebookToken = 1201, InvalidGoogleToken = 1210,
     ChallengeNotFound = 1301, ChallengeUpdateError = 1302, UserBanned = 5005, EmailAlreadyExists = 20001,
     LoginIncorrect = 20002, EmailNotRegistered = 20003, AuthTokenExpired = 20004, UserStateConflicted = 30001,
     RewardNotValid = 30010, RewardAlreadyClaimed = 30011, GameCenterAlreadyExists = 40001, LoginFailed = 50001,
     BindFailed = 50002, CreateAccountFailed = 50003, UpgradeAccountFailed = 50004, CodeNotFound = 60001,
     CodeUsed = 60002, CodeExpired = 60003, CodeBadJSON = 70001, MatchInvalidMatch = 80001,
     MatchInvalidLeaderboard = 80002, MatchInvalidOpponent = 80003, MatchInvalidResult = 80004,
     MatchIncorrectHost = 80005, LeaderboardScoreNotANumber = 100001, LeaderboardInvalid = 100002,
     MessagingRecipientNotExist = 110001, MessagingInvalidMarkRead = 110002, MessagingRecipientInvalid = 110003,
     AWSError = 120001, EventNotFound = 130001, HTTPUnhandled = 1000001, TrivaneTimeOut = 1000002)
// clang-format on

struct RequestStatus {
  Error TrivaneError = Error::None;
  FreeText Description;
  int HttpStatusCode = 0;
  FIELDS(HttpStatusCode, TrivaneError, Description)
};

struct Request {
  FreeText URL;  // the path below the platform's address, such as "/time"
  Json Arguments = Json::Object();
  std::string SessionID;      // session of the current user; empty: nobody is logged in, or none is needed
  bool VerifyMessage = true;  // true: the request is signed, so that the server can verify it
  FIELDS(URL, VerifyMessage)  // the only members that logs may show: the others are secret
};

// The platform's answer to a request, or the reason why there is none.
struct Answer {
  RequestStatus Status;
  Json Data;  // the whole answer, a JSON object; null if no valid answer has come

  bool IsSuccessful() const { return Status.TrivaneError == Error::None; }
};
using OnAnswer = std::function<void(const Answer&)>;

// Returns the objects in the list `name`, without its other items. Empty if there is no such list.
std::vector<const Json*> objectsIn(const Json& object, std::string_view name);
}  // namespace backend
