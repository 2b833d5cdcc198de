#pragma once
#include <vector>

#include "online/async_operation.h"
#include "online/platform/payload.h"
#include "online/platform/request.h"

namespace backend {
class TrivaneManager;

// The values of `Message::Type`. The game itself only uses MessageTypeSale.
struct MessageTypes {
  static constexpr int MessageTypeBackground = 0, MessageTypeInbox = 1, MessageTypePopup = 2,
                       MessageTypeFullScreen = 3, MessageTypeSale = 10, MessageTypeStore = 11,
                       MessageTypeCatalogue = 12, MessageTypeCustom = 100;
};

struct Message {
  ENUM_MEMBER(MessageRecipientType, App, User, Alliance)

  FreeText GUID;
  MessageRecipientType RecipientType{};
  int64_t RecipientID = 0;  // the account or alliance that gets the message; 0: everybody, or unknown
  int TypedMessageID = -1, Type = 0, EventID = 0;
  int64_t StartingTime = 0, ExpiryTime = 0;  // seconds since 1970; 0: none
  std::optional<backend::PayloadDescription> PayloadDescription;
  Json Data;  // contents of the message: an object, or null
  std::vector<Json::Object> Localisation;
  bool IsRead = false;
  FIELDS(GUID, TypedMessageID, RecipientType, Type, EventID, ExpiryTime, StartingTime, PayloadDescription,
         IsRead, RecipientID)
};

// Receives messages to all players, to this account or to its alliance, and sends messages to single players.
class MessagingService {
 public:
  // The oldest protocol, V1_0, has no messages to alliances.
  enum class Version { V1_0, V1_1, V1_2 };
  explicit MessagingService(TrivaneManager& manager, Version version = Version::V1_2)
      : m_manager(manager), m_version(version) {}

  const std::vector<Message>& AllMessages() const { return m_allMessages; }
  std::vector<Message*> messagesTo(Message::MessageRecipientType);
  online::AsyncOperation<> RefreshMessages(const std::string& platform = {});

  // Marks a message as read. The server does not store this for messages to everybody.
  online::AsyncOperation<> MarkMessageRead(Message&);

  struct Push {
    // The push notification that announces the message. None is sent if `Title` or `Message` is empty.
    std::string Title, Message, Deeplink;
  };
  // Sends a message to a player. `lifetime` is in minutes, but in days if the protocol is Version::V1_0.
  online::AsyncOperation<> SendUserMessage(int64_t destinationUserId, Json content, int messageType,
                                           int lifetime, const Push& push = {});

 private:
  void replaceMessages(const Json& answer, int64_t user);

  TrivaneManager& m_manager;
  const Version m_version;
  std::vector<Message> m_allMessages;
};
}  // namespace backend
