#include "online/platform/request_manager.h"

#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"

namespace backend {
std::vector<const Json*> objectsIn(const Json& object, std::string_view name) {
  std::vector<const Json*> objects;
  const Json* member = object.find(name);
  const auto* list = member ? member->as<Json::List>() : nullptr;
  for (size_t i = 0; list && i < list->size(); ++i) {
    if ((*list)[i].as<Json::Object>()) objects.push_back(&(*list)[i]);
  }
  return objects;
}

// Returns the JSON that is sent for a request.
std::string WWWRequestManager::envelope(const Request& request) const {
  Json message = request.Arguments;
  message["app_version"] = m_appVersion;
  message["nonce"] = toHex(randomBytes(32));
  if (!request.SessionID.empty()) message["session_id"] = request.SessionID;
  // Generate the text only once: the hash signs exactly this text.
  const std::string text = message.text();
  const std::string hash =
      request.VerifyMessage ? ",\"hash\":\"" + m_connection.platform.sign(text) + "\"" : "";
  return "{\"msg\":" + text + ",\"key\":" + Json(std::string_view(m_connection.appKey)).text() + hash + "}";
}

online::Exchange WWWRequestManager::send(const Request& request) const {
  HttpHeaders headers{{"content-type", "application/json"}};
  if (!AcceptLanguage.empty()) headers.emplace_back("Accept-Language", AcceptLanguage);
  return m_transport.send({.address = m_connection.address + request.URL,
                           .method = "POST",
                           .headers = std::move(headers),
                           .body = envelope(request),
                           .timeout = RequestTimeout});
}

void WWWRequestManager::SendRequest(const Request& request, OnAnswer onAnswer) {
  m_activeRequests.push_back({request, send(request), std::move(onAnswer)});
}

void WWWRequestManager::resendUnanswered() {
  for (auto& active : m_activeRequests) {
    if (!active.exchange.done()) active.exchange = send(active.request);
  }
}

// Passes new answers to the callbacks of their requests.
void WWWRequestManager::UpdateRequests() {
  // Take answered requests out of the list first: a callback may send new ones.
  std::vector<Active> answered;
  std::erase_if(m_activeRequests, [&](Active& active) {
    if (!active.exchange.done()) return false;
    answered.push_back(std::move(active));
    return true;
  });
  for (auto& active : answered) {
    if (active.onAnswer) active.onAnswer(readAnswer(active.exchange));
  }
}

namespace {
RequestStatus statusOfError(const Json& error) {
  const int code = error.get<int>("code").value_or(0);
  const bool known = code != 0 && !enumName(namesOf(Error{}), code).empty();
  return {known ? static_cast<Error>(code) : Error::Unknown, error.get<std::string>("message").value_or(""),
          0};
}
}  // namespace

Answer readAnswer(const online::Exchange& exchange) {
  const HttpResponse& response = exchange.response();
  if (exchange.timedOut()) return {{Error::TrivaneTimeOut, "Timed out Trivane side", 0}, {}};
  if (!response.error.empty()) return {{Error::Unknown, response.error, 0}, {}};
  if (response.status > 399) return {{Error::Unknown, "HTTP " + std::to_string(response.status), 0}, {}};
  Answer answer{{Error::None, "", response.status}, {}};
  try {
    answer.Data = readJson(response.body, "the platform's answer");
    if (!answer.Data.as<Json::Object>())
      throw std::runtime_error("the platform's answer is not a JSON object");
  } catch (const std::exception& e) {
    return {{Error::Unknown, e.what(), response.status}, {}};
  }
  if (const Json* error = answer.Data.find("error"); error && !error->isNull()) {
    answer.Status = statusOfError(*error);
    answer.Status.HttpStatusCode = response.status;
  }
  return answer;
}
}  // namespace backend
