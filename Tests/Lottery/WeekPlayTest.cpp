#include "Core/Clock.h"
#include "Core/Console.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Support/ServerPlay.h"
#include "Support/Test.h"
#include "Support/TestGameServer.h"
#include "World/Engine.h"

TEST(WeekPlay, DaysAreTheServers)
{
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = FDateTime(2026, 1, 5, 12).ToUnixTimestamp();
	IConsoleManager::Get().RegisterConsoleCommand(TEXT("NextDay"),
		[&](const TArray<FString>&)
		{
			Server.Time += 86400;
			FClock::SetUtc(FClock::GetUtc() + FTimespan::FromDays(1));
		});
	IConsoleManager::Get().RegisterConsoleCommand(TEXT("ExpectGifts"),
		[](const TArray<FString>& Words)
		{
			const UPG2PlayerProfile* Profile = Cast<UPG2GameInstance>(GEngine->GameInstance)->GetPlayerProfile();
			EXPECT_EQ(Profile->GetLotteryTickets() + 1, FCString::Atoi(*Words[0])) << "days in a row";
		});
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("Week.play")), 0);
	for (const TCHAR* Command : {TEXT("NextDay"), TEXT("ExpectGifts")})
		IConsoleManager::Get().UnregisterConsoleCommand(Command);
}
