#include "AvatarsSubsystemHttp.h"
#include "Object/GarbageCollection.h"

#include "Core/Async.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Core/Http/HttpModule.h"
#include "Core/Modules/ModuleManager.h"
#include "Support/Test.h"
#include "Support/TestHttpServer.h"
#include "UI/Canvas/Texture2D.h"

#include <SDL_image.h>

namespace
{
/** 8 pixels wide. */
std::string MakePicture(bool bJpeg)
{
	SDL_Surface* Surface = SDL_CreateRGBSurfaceWithFormat(0, 8, 4, 32, SDL_PIXELFORMAT_ARGB8888);
	std::string Bytes(10000, '\0');
	SDL_RWops* File = SDL_RWFromMem(Bytes.data(), static_cast<int>(Bytes.size()));
	bJpeg ? IMG_SaveJPG_RW(Surface, File, 0, 90) : IMG_SavePNG_RW(Surface, File, 0);
	Bytes.resize(static_cast<size_t>(SDL_RWtell(File)));
	SDL_RWclose(File);
	SDL_FreeSurface(Surface);
	return Bytes;
}

class Avatars : public testing::Test
{
protected:
	std::atomic<int32> Requests = 0;
	const FTestHttpServer Server{[this](const FTestHttpServer::FRequest& Request)
		{
			++Requests;
			return FTestHttpServer::MakeAnswer("200 OK", MakePicture(Request.Head.Contains(TEXT("jpg"))));
		}};
	UAvatarsSubsystemHttp* Http = UAvatarsSubsystemHttp::Get();
	/** Each picture's id and width; 0 for none. */
	FString Pictures;

	virtual void TearDown() override
	{
		FModuleManager::Get().ShutdownModules();
		FHttpModule::Get().Shutdown();
	}

	bool Request(const TCHAR* Path, const TCHAR* Id, bool bForce = false)
	{
		return Http->RequestAvatar(Server.GetUrl(Path), Id, 64,
			FOnAvatarComplete::CreateLambda([this](const FString& Id, int32 Size, UTexture2D* Texture)
				{ Pictures.Appendf(TEXT("%s %d "), *Id, Texture ? Size : 0); }),
			false, bForce);
	}
	/** Lets frames pass until something has come. */
	FString Receive()
	{
		for (int32 Frame = 0; Frame < 5000 && Pictures.IsEmpty(); ++Frame)
		{
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
			ProcessGameThreadTasks();
		}
		return std::exchange(Pictures, FString());
	}
};
}

TEST_F(Avatars, AreFetchedOnce)
{
	EXPECT_TRUE(Request(TEXT("/a.jpg"), TEXT("Ali")));
	EXPECT_FALSE(Request(TEXT("/a.jpg"), TEXT("Ali")));
	EXPECT_TEXT(Receive(), TEXT("Ali 8 "));
	EXPECT_TRUE(Request(TEXT("/a.jpg"), TEXT("Ali")));
	EXPECT_TEXT(Pictures, TEXT("Ali 8 "));
	EXPECT_EQ(Requests, 1);

	Pictures.Empty();
	EXPECT_TRUE(Request(TEXT("/a.jpg"), TEXT("Ali"), true));
	EXPECT_TEXT(Receive(), TEXT("Ali 8 "));
	Http->ClearCache();
	EXPECT_TRUE(Request(TEXT("/a.jpg"), TEXT("Ali")));
	EXPECT_TEXT(Receive(), TEXT("Ali 8 "));
	EXPECT_EQ(Requests, 3);
}

TEST_F(Avatars, KeepOnlyPicturesWhereTheyBelong)
{
	EXPECT_TRUE(Request(TEXT("/a.png"), TEXT("Png")));
	EXPECT_TEXT(Receive(), TEXT("Png 0 "));
	EXPECT_FALSE(FPaths::FileExists(FPaths::ProjectSavedDir() + TEXT("Avatars/Http/64/Png.jpg")));
	EXPECT_TRUE(Request(TEXT("/a.jpg"), TEXT("../../../Ali")));
	EXPECT_TEXT(Receive(), TEXT("../../../Ali 8 "));
	EXPECT_FALSE(FPaths::FileExists(FPaths::ProjectSavedDir() + TEXT("Ali.jpg")));
}

TEST_F(Avatars, AreForgotten)
{
	Request(TEXT("/a.jpg"), TEXT("Ali"));
	Http->ForgetRequest(TEXT("Ali"), 64);
	EXPECT_TRUE(Request(TEXT("/a.jpg"), TEXT("Ali")));
	EXPECT_TEXT(Receive(), TEXT("Ali 8 "));
	std::this_thread::sleep_for(std::chrono::milliseconds(20));
	ProcessGameThreadTasks();
	EXPECT_TEXT(Pictures, TEXT(""));

	// The game may end in the middle of it.
	Request(TEXT("/a.jpg"), TEXT("Joe"));
	FModuleManager::Get().ShutdownModules();
	CollectGarbage();
	std::this_thread::sleep_for(std::chrono::milliseconds(20));
	ProcessGameThreadTasks();
	EXPECT_TEXT(Pictures, TEXT(""));
}
