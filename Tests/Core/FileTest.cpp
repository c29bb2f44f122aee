#include "Core/DateTime.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/FolderLock.h"
#include "Core/Files/Paths.h"
#include "Support/Test.h"

#include <csignal>
#include <sys/wait.h>
#include <unistd.h>

TEST(Paths, TakesPathsApart)
{
	const struct
	{
		const TCHAR* Path;
		const TCHAR* Folder;
		const TCHAR* Name;
		const TCHAR* Base;
		const TCHAR* Extension;
	} Cases[] = {
		{TEXT("/Saved/Game/Map.part.json"), TEXT("/Saved/Game"), TEXT("Map.part.json"), TEXT("Map.part"), TEXT("json")},
		{TEXT("v1.2/Notes"), TEXT("v1.2"), TEXT("Notes"), TEXT("Notes"), TEXT("")},
		{TEXT("Map.json"), TEXT(""), TEXT("Map.json"), TEXT("Map"), TEXT("json")},
		{TEXT("Folder/"), TEXT("Folder"), TEXT(""), TEXT(""), TEXT("")},
		{TEXT(""), TEXT(""), TEXT(""), TEXT(""), TEXT("")},
	};
	for (const auto& Case : Cases)
	{
		SCOPED_TRACE(FString(Case.Path).ToUtf8());
		EXPECT_TEXT(FPaths::GetPath(Case.Path), Case.Folder);
		EXPECT_TEXT(FPaths::GetCleanFilename(Case.Path), Case.Name);
		EXPECT_TEXT(FPaths::GetBaseFilename(Case.Path), Case.Base);
		EXPECT_TEXT(FPaths::GetExtension(Case.Path), Case.Extension);
	}
	EXPECT_TEXT(FPaths::ChangeExtension(TEXT("a.b/c"), TEXT(".sav")), TEXT("a.b/c.sav"));
	EXPECT_TEXT(FPaths::Combine(FString(TEXT("a/")), TEXT("/b"), FString(TEXT("c"))), TEXT("a/b/c"));
	EXPECT_TRUE(FPaths::DirectoryExists(FPaths::ProjectContentDir()));
}

TEST(Files, SavesAndFindsThem)
{
	const FString Folder = FPaths::ProjectSavedDir();
	const FString Path = Folder + TEXT("Deep/Down/LBC_1.sav");
	EXPECT_TRUE(FFileHelper::SaveStringToFile(TEXT("caf\u00e9\r\n\U0001F94A\n"), *Path, EFileSafety::Power));
	EXPECT_TRUE(FFileHelper::SaveArrayToFile({0, 1, 255}, *(Folder + TEXT("Deep/Down/LBC_2.sav"))));

	TArray<FString> Lines;
	EXPECT_TRUE(FFileHelper::LoadFileToStringArray(Lines, *Path));
	EXPECT_EQ(Lines, TArray<FString>({TEXT("caf\u00e9"), TEXT("\U0001F94A"), TEXT("")}));

	IFileManager& Files = IFileManager::Get();
	TArray<FString> Found;
	Files.FindFiles(Found, *(Folder + TEXT("Deep/Down/*.sav")));
	EXPECT_EQ(Found, TArray<FString>({TEXT("LBC_1.sav"), TEXT("LBC_2.sav")}));
	Files.FindFilesRecursive(Found, *Folder, TEXT("lbc_2*"));
	EXPECT_EQ(Found, TArray<FString>({Folder + TEXT("Deep/Down/LBC_2.sav")}));

	EXPECT_TRUE(Files.SetTimeStamp(*Path, FDateTime(2020, 5, 17)));
	EXPECT_EQ(Files.GetTimeStamp(*Path), FDateTime(2020, 5, 17));
	EXPECT_FALSE(Files.DeleteDirectory(*Folder));
	EXPECT_TRUE(Files.DeleteDirectory(*Folder, true, true));
	EXPECT_FALSE(Files.DirectoryExists(*Folder));
}

TEST(Files, AnswersForWhatIsMissingOrInTheWay)
{
	const FString Folder = FPaths::ProjectSavedDir();
	const FString Missing = Folder + TEXT("Missing");
	IFileManager& Files = IFileManager::Get();
	FString Text = TEXT("kept");
	EXPECT_FALSE(FFileHelper::LoadFileToString(Text, *Missing));
	EXPECT_FALSE(FFileHelper::LoadFileToString(Text, TEXT("/tmp")));
	EXPECT_TEXT(Text, TEXT("kept"));
	EXPECT_EQ(Files.FileSize(*Missing), -1);
	EXPECT_EQ(Files.GetTimeStamp(*Missing), FDateTime::MinValue());
	EXPECT_TRUE(Files.Delete(*Missing));
	EXPECT_FALSE(Files.Delete(*Missing, true));

	ASSERT_TRUE(FFileHelper::SaveStringToFile(TEXT("a file"), *Missing));
	EXPECT_FALSE(FFileHelper::SaveStringToFile(TEXT("below it"), *(Missing / TEXT("Below"))));
}

TEST(Files, KeepsAFolderForOneProgramUntilItsDeath)
{
	const FString Folder = FPaths::ProjectSavedDir() / TEXT("New");
	int Ready[2];
	ASSERT_EQ(pipe(Ready), 0);
	const pid_t Program = fork();
	if (Program == 0)
	{
		const FFolderLock Lock(Folder);
		write(Ready[1], "!", 1);
		pause();
	}
	char Word;
	ASSERT_EQ(read(Ready[0], &Word, 1), 1);
	EXPECT_TRUE(FFolderLock(Folder).IsRefused());
	kill(Program, SIGKILL);
	waitpid(Program, nullptr, 0);
	EXPECT_FALSE(FFolderLock(Folder).IsRefused());
	// Whoever can't write anything can't overwrite anything either.
	EXPECT_FALSE(FFolderLock(TEXT("/proc")).IsRefused());
}

TEST(Files, SurvivesDeathWhileSaving)
{
	const FString Path = FPaths::ProjectSavedDir() + TEXT("Profile.bin");
	const auto MakeContent = [](uint8 Filling)
	{
		TArray<uint8> Bytes;
		Bytes.Init(Filling, 50000 + 1000 * Filling);
		return Bytes;
	};
	ASSERT_TRUE(FFileHelper::SaveArrayToFile(MakeContent(0), *Path));

	for (int32 Death = 0; Death < 200; ++Death)
	{
		const pid_t Program = fork();
		if (Program == 0)
		{
			for (uint8 Filling = 0;; ++Filling)
				FFileHelper::SaveArrayToFile(MakeContent(Filling), *Path);
		}
		usleep(static_cast<useconds_t>(FMath::RandRange(100, 3000)));
		kill(Program, SIGKILL);
		waitpid(Program, nullptr, 0);

		TArray<uint8> Found;
		ASSERT_TRUE(FFileHelper::LoadFileToArray(Found, *Path));
		ASSERT_FALSE(Found.IsEmpty());
		ASSERT_EQ(Found, MakeContent(Found[0])) << "after death " << Death;
	}
}
