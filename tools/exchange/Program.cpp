// Two sides agree on a key: prints what each of them knows.
#include <cstdio>

#include "Framework/Common/Crypto/DHCrypt.h"

namespace {
void Print(const char* label, const std::string& key) {
  printf("%s:", label);
  for (unsigned char byte : key) printf(" %d", byte);
  printf("\n");
}
}  // namespace

int main(int, char**) {
  const DHExchange::KeyPair a = DHExchange::CreateKeyPair(), b = DHExchange::CreateKeyPair();
  Print("private a", a.privateKey);
  Print("public a", a.publicKey);
  Print("private b", b.privateKey);
  Print("public b", b.publicKey);
  Print("secret a", DHExchange::Secret(a.privateKey, b.publicKey).value_or(""));
  Print("secret b", DHExchange::Secret(b.privateKey, a.publicKey).value_or(""));
}
