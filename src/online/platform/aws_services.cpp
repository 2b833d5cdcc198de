#include "online/platform/aws_services.h"

#include "online/platform/ask.h"

namespace backend {
namespace {
std::optional<CognitoAuthDetails> readCredentials(const Answer& answer) {
  const Json credentials = answer.Data.get<Json::Object>("aws_creds").value_or(Json::Object());
  const auto identity = credentials.get<std::string>("IdentityId"),
             token = credentials.get<std::string>("Token"),
             role = answer.Data.get<std::string>("aws_role_arn");
  if (!answer.IsSuccessful() || !identity || !token || !role) return {};
  return CognitoAuthDetails{*identity, *token, *role};
}
}  // namespace

online::AsyncOperation<CognitoAuthDetails> AWSServicesService::LoginToCognito() {
  if (!m_manager.users.IsCurrentUserAuthenticated()) return failedOperation<CognitoAuthDetails>();
  return sendAsUser<CognitoAuthDetails>(m_manager, "/aws/login", Json::Object(), readCredentials);
}
}  // namespace backend
