#include "online/platform/aws_services.h"

#include "online/platform/ask.h"

namespace backend {
online::AsyncOperation<CognitoAuthDetails> AWSServicesService::LoginToCognito() {
  const online::AsyncOperation<CognitoAuthDetails> operation;
  if (!m_manager.users.IsCurrentUserAuthenticated()) {
    operation.Fail();
    return operation;
  }
  m_manager.SendRequest(
      {.URL = "/aws/login", .SessionID = m_manager.users.session()}, [operation](const Answer& answer) {
        const Json credentials = answer.Data.get<Json::Object>("aws_creds").value_or(Json::Object());
        const auto identity = credentials.get<std::string>("IdentityId"),
                   token = credentials.get<std::string>("Token"),
                   role = answer.Data.get<std::string>("aws_role_arn");
        if (!answer.IsSuccessful() || !identity || !token || !role) return operation.Fail();
        const CognitoAuthDetails details{*identity, *token, *role};
        traceAnswer(details);
        operation.Complete(details);
      });
  return operation;
}
}  // namespace backend
