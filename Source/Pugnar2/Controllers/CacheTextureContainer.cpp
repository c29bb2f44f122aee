#include "Controllers/CacheTextureContainer.h"

#include "Core/Archive/MemoryArchive.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Core/OnScreenMessages.h"
#include "Platform/DrawTexture.h"
#include "UI/Canvas/Texture2D.h"
#include "UI/Canvas/TextureRenderTarget2D.h"

namespace
{
const TCHAR* const FileMagic = TEXT("ctc");
constexpr int32 FileVersion = 5;
/** Four bytes a pixel: blue, green, red, opacity. */
constexpr int32 PF_B8G8R8A8 = 2;
constexpr int32 MaxSize = 8192;

TMap<FString, TWeakObjectPtr<UCacheTextureContainer>>& GetRegistry()
{
	static TMap<FString, TWeakObjectPtr<UCacheTextureContainer>> Registry;
	return Registry;
}
}

UCacheTextureContainer* UCacheTextureContainer::GetOrCreate(const FString& Name, const FString& Group)
{
	const FString Key = TEXT("Cache/") + Group + TEXT("/") + Name;
	if (UCacheTextureContainer* Known = GetRegistry().FindRef(Key).Get())
		return Known;
	UCacheTextureContainer* Container = NewObject<UCacheTextureContainer>();
	if (!Name.IsEmpty() && !Group.IsEmpty())
	{
		Container->Path = Key;
		Container->bOnDisk = Container->LoadDefaultHeader(Name);
	}
	GetRegistry().Add(Key, Container);
	return Container;
}

void UCacheTextureContainer::LoadIfNeeded()
{
	if (!Texture && IsOnDisk())
		LoadFromDisk();
}

bool UCacheTextureContainer::LoadFromDisk()
{
	TArray<uint8> Bytes;
	if (Path.IsEmpty() || !FFileHelper::LoadFileToArray(Bytes, *GetFile()))
		return false;
	FMemoryReader Reader(Bytes);
	return SerializeHeader(Reader) && ReadTextureData(Reader);
}

void UCacheTextureContainer::SetSourceStamp(int64 Value, bool bMarkDirty)
{
	SourceStamp = Value;
	bDirty |= bMarkDirty;
}

void UCacheTextureContainer::SetParamsHash(int32 Value, bool bMarkDirty)
{
	ParamsHash = Value;
	bDirty |= bMarkDirty;
}

void UCacheTextureContainer::OnRenderFinished(int32 Status, UTextureRenderTarget2D* RenderTarget)
{
	RenderStatus = Status;
	if (!RenderTarget || !RenderTarget->Resource || RenderTarget->GetSize() == FIntPoint())
		return;
	UTexture2D* Drawn = NewObject<UTexture2D>();
	Drawn->Resource = RenderTarget->Resource;
	SetTexture(Drawn, SourceStamp, ParamsHash, Status == 0);
}

void UCacheTextureContainer::SetTexture(UTexture2D* NewTexture, int64 Stamp, int32 Params, bool bSave)
{
	SourceStamp = Stamp;
	ParamsHash = Params;
	SizeX = NewTexture ? NewTexture->GetSizeX() : 0;
	SizeY = NewTexture ? NewTexture->GetSizeY() : 0;
	PixelFormat = PF_B8G8R8A8;
	ReplaceTexture(NewTexture);
	bDirty = true;
	if (bSave)
		Save();
}

void UCacheTextureContainer::AddListener(const FOnCacheTextureChanged::FDelegate& Listener, bool bCallNow)
{
	OnTextureChanged.Add(Listener);
	if (Texture && bCallNow)
		Listener.ExecuteIfBound(Texture);
}

void UCacheTextureContainer::BeginDestroy()
{
	Super::BeginDestroy();
	if (bDirty)
		Save();
	if (GetRegistry().FindRef(Path).Get() == nullptr)
		GetRegistry().Remove(Path);
}

FString UCacheTextureContainer::GetFile() const
{
	return FPaths::ProjectSavedDir() / Path;
}

bool UCacheTextureContainer::SerializeHeader(FArchive& Archive)
{
	FString Magic = FileMagic;
	int32 Version = FileVersion;
	Archive << Magic << Version;
	if (Magic != FileMagic || Version != FileVersion)
		return false;
	Archive << SourceStamp << ParamsHash << RenderStatus << SizeX << SizeY << PixelFormat;
	return !Archive.IsError();
}

bool UCacheTextureContainer::LoadDefaultHeader(const FString& Name)
{
	// Some may come with the content.
	const FString Project = FPaths::ProjectDir();
	for (const FString& Folder : {FPaths::ProjectSavedDir(), Project / TEXT("Content"),
			 Project / TEXT("Pugnar2/Content"), Project / TEXT("Pugnar2/Pugnar2/Content")})
	{
		TArray<uint8> Bytes;
		if (!FFileHelper::LoadFileToArray(Bytes, *(Folder / TEXT("Cache/Default") / Name)))
			continue;
		FMemoryReader Reader(Bytes);
		return SerializeHeader(Reader);
	}
	return false;
}

bool UCacheTextureContainer::ReadTextureData(FArchive& Reader)
{
	TArray<uint8> Bytes;
	Reader << Bytes;
	const bool bKnown = PixelFormat == PF_B8G8R8A8 && SizeX > 0 && SizeY > 0 && SizeX <= MaxSize && SizeY <= MaxSize;
	if (!bKnown || Reader.IsError() || Bytes.Num() != SizeX * SizeY * 4)
	{
		FOnScreenMessages::Get().Add(10.0f, FColor::Red, TEXT("- Pre-rendered icon failed to load"));
		return false;
	}
	FPicture Picture({SizeX, SizeY});
	std::memcpy(Picture.Pixels.GetData(), Bytes.GetData(), Bytes.Num());
	ReplaceTexture(UTexture2D::CreateTransient(MoveTemp(Picture)));
	return true;
}

void UCacheTextureContainer::ReplaceTexture(UTexture2D* NewTexture)
{
	if (NewTexture == Texture)
		return;
	Texture = NewTexture;
	OnTextureChanged.Broadcast(Texture);
}

void UCacheTextureContainer::DeleteOldFiles()
{
	constexpr int32 MostFiles = 200, DeletedAtOnce = 50;
	TArray<FString> Files;
	IFileManager& Disk = IFileManager::Get();
	Disk.FindFilesRecursive(Files, *(FPaths::ProjectSavedDir() / TEXT("Cache")), TEXT("*"));
	if (Files.Num() <= MostFiles)
		return;
	Files.Sort([&Disk](const FString& A, const FString& B) { return Disk.GetTimeStamp(*A) < Disk.GetTimeStamp(*B); });
	for (int32 Index = 0; Index < Files.Num() - MostFiles + DeletedAtOnce; ++Index)
		Disk.Delete(*Files[Index]);
}

void UCacheTextureContainer::Save()
{
	if (Path.IsEmpty() || !Texture || !Texture->Resource)
		return;
	const FPicture Picture = FDrawTexture::TakePicture(*Texture->Resource);
	if (Picture.IsEmpty())
		return;
	TArray<uint8> Pixels;
	Pixels.SetNumUninitialized(Picture.Pixels.Num() * 4);
	std::memcpy(Pixels.GetData(), Picture.Pixels.GetData(), Pixels.Num());

	FBufferArchive Writer;
	SerializeHeader(Writer);
	Writer << Pixels;
	DeleteOldFiles();
	if (!FFileHelper::SaveArrayToFile(Writer, *GetFile()))
		return; // Tried again when the container goes.
	bDirty = false;
	bOnDisk = true;
}
