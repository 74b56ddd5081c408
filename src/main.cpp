#include "Engine/Scene/MainLoop.h"
#include "Framework/App/Start.h"

int main() {
  if (!Start::Open(true)) return 1;
  const int result = MainLoop::Run();
  Start::Close();
  return result;
}
