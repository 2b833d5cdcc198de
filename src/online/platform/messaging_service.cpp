#include "online/platform/messaging_service.h"

#include "online/platform/ask.h"

namespace backend {
namespace {
// Names of the recipients in requests and answers, in the order of MessageRecipientType.
constexpr const char* recipients[] = {"app", "user", "alliance"};

// Returns none if the message is invalid.
std::optional<Message> readMessage(const Json& json, Message::MessageRecipientType recipient, int64_t user) {
  const auto guid = json.get<std::string>("guid");
  const auto type = json.get<int>("type");
  if (!guid || !type) return {};
  Message message;
  message.GUID = *guid;
  message.Type = *type;
  message.RecipientType = recipient;
  if (recipient == Message::MessageRecipientType::User) message.RecipientID = user;
  if (recipient == Message::MessageRecipientType::Alliance)
    message.RecipientID = json.get<int64_t>("alliance_id").value_or(0);
  message.TypedMessageID = json.get<int>("id").value_or(-1);
  message.EventID = json.get<int>("event_id").value_or(0);
  message.ExpiryTime = json.get<int64_t>("expires").value_or(0);
  message.StartingTime = json.get<int64_t>("starts").value_or(0);
  if (const Json* payload = json.find("payload")) message.PayloadDescription = readPayload(*payload);
  if (const auto data = json.get<Json::Object>("data")) message.Data = *data;
  if (const Json* texts = json.find("localisation"); texts && !texts->isNull()) {
    if (!texts->as<Json::List>()) return {};
    for (const Json& language : *texts->as<Json::List>()) {
      if (!language.as<Json::Object>()) return {};
      message.Localisation.push_back(*language.as<Json::Object>());
    }
  }
  return message;
}

std::optional<Message> readOldMessage(const Json& json) {
  using enum Message::MessageRecipientType;
  auto message = readMessage(json, App, 0);
  if (!message) return {};
  message->TypedMessageID = json.get<int>("msg_id").value_or(-1);
  message->RecipientType = message->TypedMessageID > 0 ? User : App;
  message->IsRead = json.get<bool>("read").value_or(false);
  return message;
}
}  // namespace

std::vector<Message*> MessagingService::messagesTo(Message::MessageRecipientType recipient) {
  std::vector<Message*> messages;
  for (Message& message : m_allMessages) {
    if (message.RecipientType == recipient) messages.push_back(&message);
  }
  return messages;
}

online::AsyncOperation<> MessagingService::RefreshMessages(const std::string& platform) {
  const User* user = m_manager.users.CurrentUser();
  Json arguments = Json::Object();
  if (!platform.empty()) arguments["platform"] = platform;
  const int64_t id = user ? user->TrivaneID : 0;
  constexpr const char* paths[] = {"/inbox/get", "/inbox/v1.1/get", "/inbox/v1.2/get"};
  return sendAsUser<bool>(m_manager, paths[static_cast<int>(m_version)], std::move(arguments),
                          [this, id](const Answer& answer) {
                            if (answer.IsSuccessful()) replaceMessages(answer.Data, id);
                            return answer.IsSuccessful();
                          });
}

void MessagingService::replaceMessages(const Json& answer, int64_t user) {
  m_allMessages.clear();
  const auto add = [this](std::optional<Message> message) {
    if (!message) return;
    traceAnswer(*message);
    m_allMessages.push_back(std::move(*message));
  };
  if (m_version == Version::V1_0) {
    for (const Json* json : objectsIn(answer, "messages")) add(readOldMessage(*json));
    return;
  }
  for (int recipient = 0; recipient < 3; ++recipient) {
    for (const Json* json : objectsIn(answer, recipients[recipient]))
      add(readMessage(*json, static_cast<Message::MessageRecipientType>(recipient), user));
  }
}

online::AsyncOperation<> MessagingService::MarkMessageRead(Message& message) {
  message.IsRead = true;
  if (message.RecipientType != Message::MessageRecipientType::App) {
    const std::string path =
        m_version == Version::V1_0
            ? "/inbox/set_message_read"
            : std::string("/inbox/v1.1/set_read/") + recipients[static_cast<int>(message.RecipientType)];
    return sendAsUser<bool>(m_manager, path, Json::Object{{"id", message.TypedMessageID}},
                            std::mem_fn(&Answer::IsSuccessful));
  }
  const online::AsyncOperation<> nothingToDo;
  nothingToDo.Complete(true);
  return nothingToDo;
}

online::AsyncOperation<> MessagingService::SendUserMessage(int64_t destinationUserId, Json content,
                                                           int messageType, int lifetime, const Push& push) {
  Json arguments =
      Json::Object{{"content", std::move(content)}, {"type", messageType}, {"user_id", destinationUserId}};
  const bool isOld = m_version == Version::V1_0;
  arguments[isOld ? "expiry_days" : "expiry_mins"] = lifetime;
  if (!push.Title.empty() && !push.Message.empty()) {
    Json& notification = arguments["push_notification"];
    notification["title"] = push.Title;
    notification["message"] = push.Message;
    if (!push.Deeplink.empty()) notification["deeplink"] = push.Deeplink;
  }
  return sendAsUser<bool>(m_manager,
                          isOld ? "/inbox/user_send_user_message" : "/inbox/v1.1/send_message/user",
                          std::move(arguments), std::mem_fn(&Answer::IsSuccessful));
}
}  // namespace backend
