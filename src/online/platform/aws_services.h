#pragma once
#include "engine/fields/fields.h"
#include "online/async_operation.h"

namespace backend {
class TrivaneManager;

// Credentials with which an account may use the cloud's file store.
struct CognitoAuthDetails {
  FreeText IdentityID, Token, RoleARN;
  FIELDS(IdentityID, RoleARN)  // without Token: logs may show these fields, but Token is secret
};

class AWSServicesService {
 public:
  explicit AWSServicesService(TrivaneManager& manager) : m_manager(manager) {}
  // Returns credentials for the cloud's file store. Fails if nobody is logged in. Nothing in the game calls
  // this yet.
  online::AsyncOperation<CognitoAuthDetails> LoginToCognito();

 private:
  TrivaneManager& m_manager;
};
}  // namespace backend
