#pragma once
#include <vector>

#include "online/async_operation.h"
#include "online/platform/payload.h"
#include "online/platform/request.h"

namespace backend {
class TrivaneManager;

// What the types of messages mean. The game itself reads sales.
struct MessageTypes {
  static constexpr int MessageTypeBackground = 0, MessageTypeInbox = 1, MessageTypePopup = 2,
                       MessageTypeFullScreen = 3, MessageTypeSale = 10, MessageTypeStore = 11,
                       MessageTypeCatalogue = 12, MessageTypeCustom = 100;
};

struct Message {
  ENUM_MEMBER(MessageRecipientType, App, User, Alliance)

  FreeText GUID;
  MessageRecipientType RecipientType{};
  int64_t RecipientID = 0;  // the account or alliance; 0 if it is for everybody
  int TypedMessageID = -1, Type = 0, EventID = 0;
  int64_t StartingTime = 0, ExpiryTime = 0;  // seconds since 1970; 0 if not given
  std::optional<backend::PayloadDescription> PayloadDescription;
  Json Data;  // an object, or null
  std::vector<Json::Object> Localisation;
  bool IsRead = false;
  FIELDS(GUID, TypedMessageID, RecipientType, Type, EventID, ExpiryTime, StartingTime, PayloadDescription,
         IsRead, RecipientID)
};

// Messages to everybody, to the account and to its alliance. The oldest protocol has one list without
// alliances, and counts in days how long a message is kept.
class MessagingService {
 public:
  enum class Version { V1_0, V1_1, V1_2 };
  explicit MessagingService(TrivaneManager& manager, Version version = Version::V1_2)
      : m_manager(manager), m_version(version) {}

  // In the order app, account, alliance. They stay as they are until a refresh succeeds.
  const std::vector<Message>& AllMessages() const { return m_allMessages; }
  std::vector<Message*> messagesTo(Message::MessageRecipientType);
  online::AsyncOperation<> RefreshMessages(const std::string& platform = {});

  // Those to everybody cannot be marked on the server; that is no failure.
  online::AsyncOperation<> MarkMessageRead(Message&);

  struct Push {
    std::string Title, Message, Deeplink;  // without title or message there is none
  };
  // It is kept for so many minutes, or days.
  online::AsyncOperation<> SendUserMessage(int64_t destinationUserId, Json content, int messageType,
                                           int messageLength, const Push& push = {});

 private:
  online::AsyncOperation<> send(const std::string& path, Json arguments);
  void take(const Json& answer, int64_t user);

  TrivaneManager& m_manager;
  const Version m_version;
  std::vector<Message> m_allMessages;
};
}  // namespace backend
