#pragma once
#include "engine/fields/fields.h"
#include "online/async_operation.h"

namespace backend {
class TrivaneManager;

// What lets an account into the cloud's file store.
struct CognitoAuthDetails {
  FreeText IdentityID, Token, RoleARN;
  FIELDS(IdentityID, RoleARN)  // the token is a secret
};

class AWSServicesService {
 public:
  explicit AWSServicesService(TrivaneManager& manager) : m_manager(manager) {}
  online::AsyncOperation<CognitoAuthDetails> LoginToCognito();  // fails if nobody is logged in

 private:
  TrivaneManager& m_manager;
};
}  // namespace backend
