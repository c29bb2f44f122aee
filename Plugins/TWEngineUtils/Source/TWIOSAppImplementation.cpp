#include "TWIOSAppImplementation.h"

IMPLEMENT_MODULE(TWIOSAppImplementation, TWEngineUtils);

TWIOSAppImplementation& TWIOSAppImplementation::Get()
{
	return FModuleManager::Get().LoadModuleChecked<TWIOSAppImplementation>(TEXT("TWEngineUtils"));
}

void TWIOSAppImplementation::StartupModule()
{
	InternetReachability->OnChanged.AddRaw(this, &TWIOSAppImplementation::OnReachabilityChanged);
	InternetReachability->StartNotifier();
	OnReachabilityChanged();
}

void TWIOSAppImplementation::OnReachabilityChanged()
{
	bNetworkReachable = InternetReachability->CurrentReachabilityStatus() != ENetworkStatus::NotReachable;
}
