#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonFile.h"
#include "Core/Set.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/Test.h"
#include "World/Ticker.h"

/** A damaged file or a row whose name is taken would silently leave a part of the game without its settings. */
TEST(ShippedConfig, EveryFileCounts)
{
	const FString Folder = FPaths::ProjectContentDir() + TEXT("Defaults/DefaultConfig/");
	TArray<FString> Files;
	IFileManager::Get().FindFiles(Files, *(Folder + TEXT("*.json")));
	TSet<FString> Rows;
	for (const FString& File : Files)
	{
		const TSharedPtr<FJsonObject> Json = LoadJsonFile(Folder + File);
		ASSERT_TRUE(Json) << File.ToUtf8();
		for (const auto& [Table, Value] : Json->Values)
		{
			for (const TSharedPtr<FJsonValue>& Row : Value->AsArray())
			{
				const FString Name =
					FPG2OnlineSettingsStore::ToStoredName(Row->AsObject()->GetStringField(TEXT("uid")));
				EXPECT_FALSE(!Name.IsEmpty() && Rows.Contains(Name)) << Name.ToUtf8() << " in " << Table.ToUtf8();
				Rows.Add(Name);
			}
		}
	}
}

TEST(ShippedConfig, ReachesTheControllers)
{
	UPG2ControllerOnlineSettings* Settings = NewObject<UPG2ControllerOnlineSettings>();
	Settings->Refresh();
	for (int32 Frame = 0; Frame < 3; ++Frame)
		FTicker::GetCoreTicker().Tick(0.1f);
	EXPECT_TRUE(Settings->GetBool(TEXT("FeatureEnabled"), TEXT("DevicePerformanceConfig")));
	EXPECT_FALSE(Settings->GetBool(TEXT("ShouldDisplayMaintenancePopup"), TEXT("KELP.Configurations"), true));
}
