#include "Controllers/PG2Controller.h"
#include "Core/Console.h"
#include "FirebaseKit.h"
#include "Game/PG2GameInstance.h"
#include "MultiMobileAds.h"
#include "Object/PropertyKinds.h"
#include "Support/GameFixture.h"

TEST(GameServices, HearOfTheGame)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
	EXPECT_TRUE(GameInstance->IsNetReachable());
	GameInstance->InitControllers();
	EXPECT_TRUE(UMultiMobileAds::Get()->HasConsent());
	GameInstance->ApplyAdConsent(false);
	EXPECT_FALSE(UMultiMobileAds::Get()->HasConsent());

	FString Changes;
	GameInstance->OnNetReachabilityChanged.AddLambda(
		[&](bool bReachable) { Changes += bReachable ? TEXT("up ") : TEXT("down "); });
	IConsoleVariable* Status = IConsoleManager::Get().FindConsoleVariable(TEXT("net.Status"));
	for (const int32 Value : {0, 1})
	{
		Status->Set(Value);
		Game.Tick(0.3f, 0.1f);
	}
	EXPECT_TEXT(Changes, TEXT("down up "));
	EXPECT_TEXT(FString::Join(FFirebaseKitCore::Get().GetLines(), TEXT("|")),
		TEXT("Game started|Network NOT reachable|Network reachable"));
}

TEST(GameServices, EveryControllerThatIsWrittenIsMade)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
	GameInstance->InitControllers();
	for (const FProperty* Property : UPG2GameInstance::StaticClass()->GetProperties())
	{
		const FObjectProperty* Controller = CastField<FObjectProperty>(Property);
		const bool bWritten = Controller && Controller->GetPropertyClass()
			&& Controller->GetPropertyClass()->ImplementsInterface(UPG2Controller::StaticClass());
		EXPECT_TRUE(!bWritten || Controller->GetObjectPropertyValue(Property->ContainerPtrToValuePtr(GameInstance)))
			<< Property->GetName().ToUtf8();
	}
}
