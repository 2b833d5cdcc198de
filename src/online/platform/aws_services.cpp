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
        const Json credentials = read<Json::Object>(answer.Data, "aws_creds").value_or(Json::Object());
        const auto identity = read<std::string>(credentials, "IdentityId"),
                   token = read<std::string>(credentials, "Token"),
                   role = read<std::string>(answer.Data, "aws_role_arn");
        if (!answer.IsSuccessful() || !identity || !token || !role) return operation.Fail();
        const CognitoAuthDetails details{*identity, *token, *role};
        traceAnswer(details);
        operation.Complete(details);
      });
  return operation;
}
}  // namespace backend
