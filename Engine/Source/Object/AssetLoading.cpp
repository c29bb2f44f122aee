#include "Object/AssetLoading.h"

#include "Core/Clock.h"
#include "Core/Forever.h"
#include "Core/Log.h"
#include "Core/Set.h"
#include "Object/ObjectArray.h"
#include "Object/TypeRegistry.h"

#include <chrono>

DEFINE_LOG_CATEGORY_STATIC(LogAssets, Log, All);

static TMap<FString, FAssetLoader>& Loaders()
{
	static auto& All = MakeForever<TMap<FString, FAssetLoader>>();
	return All;
}

/** What was loaded and is still in memory, because somebody uses it or no collection came since. */
static TMap<FSoftObjectPath, TWeakObjectPtr<UObject>>& LoadedAssets()
{
	static auto& All = MakeForever<TMap<FSoftObjectPath, TWeakObjectPtr<UObject>>>();
	return All;
}

FAssetKind::FAssetKind(const TCHAR* Kind, FAssetLoader Loader)
{
	Loaders().Add(Kind, MoveTemp(Loader));
}

UObject* FindAsset(const FSoftObjectPath& Path)
{
	if (UObject* Loaded = LoadedAssets().FindRef(Path).Get())
		return Loaded;
	return Path.ToString().StartsWith(TEXT("/Script/")) ? FindReflectedType(Path.GetAssetName()) : nullptr;
}

static UObject* LoadFile(const FAssetFile& File, const FAssetLoader& Loader, const FSoftObjectPath& Path)
{
	// Files may refer to each other in a ring.
	static TSet<FString> Loading;
	if (Loading.Contains(File.File))
	{
		PG_LOG(LogAssets, Error, TEXT("%s: needs itself to be loaded."), *File.File);
		return nullptr;
	}
	Loading.Add(File.File);
	UObject* Object = Loader(File, UPackage::FindOrCreate(Path.GetLongPackageName()), FName(Path.GetAssetName()));
	Loading.Remove(File.File);
	LoadedAssets().Add(Path, Object);
	return Object;
}

UObject* LoadAsset(const FSoftObjectPath& Path)
{
	if (UObject* Loaded = FindAsset(Path))
		return Loaded;

	const FString Name = Path.GetAssetName();
	// "Name_C" is the class in "Name.class.json"; every other kind of file holds an object of the file's own name.
	const bool bClass = Name.EndsWith(TEXT("_C"));
	for (const FAssetFile& File : FAssetFiles::Find(Path.GetLongPackageName()))
	{
		const FAssetLoader* Loader = Loaders().Find(File.Kind);
		if (!Loader || bClass != (File.Kind == TEXT("class.json")))
			continue;
		return LoadFile(File, *Loader, Path);
	}
	PG_LOG(LogAssets, Verbose, TEXT("There is no asset %s."), *Path.ToString());
	return nullptr;
}

UClass* StaticLoadClass(const UClass* Base, UObject* Outer, const TCHAR* Path)
{
	UClass* Class = FindType<UClass>(Path);
	if (!Class)
		Class = Cast<UClass>(LoadAsset(Path));
	return Class && Class->IsChildOf(Base) ? Class : nullptr;
}

UObject* StaticFindObject(const UClass* Class, const UObject* Outer, const FString& Name)
{
	UObject* Found = Name.StartsWith(TEXT("/")) ? FindAsset(Name) : Outer ? nullptr : FindReflectedType(Name);
	for (int32 Index = 0; Index < GObjects.Num() && Outer && !Found; ++Index)
	{
		UObject* Object = GObjects[Index].Object;
		if (IsValid(Object) && Object->GetOuter() == Outer && Object->GetFName() == FName(Name))
			Found = Object;
	}
	return Found && Found->IsA(Class) ? Found : nullptr;
}

FStreamableHandle::FStreamableHandle(const TArray<FSoftObjectPath>& InPaths, FStreamableDelegate InOnLoaded)
	: Paths(InPaths), OnLoaded(MoveTemp(InOnLoaded))
{
}

bool FStreamableHandle::BindCompleteDelegate(FStreamableDelegate NewDelegate)
{
	if (!IsLoadingInProgress())
		return false;
	OnLoaded = MoveTemp(NewDelegate);
	return true;
}

void FStreamableHandle::CancelHandle()
{
	State = EState::Canceled;
	ReleaseHandle();
}

void FStreamableHandle::ReleaseHandle()
{
	OnLoaded.Unbind();
	Assets.Empty();
}

void FStreamableHandle::WaitUntilComplete()
{
	if (!IsLoadingInProgress())
		return;
	State = EState::Loaded;
	for (const FSoftObjectPath& Path : Paths)
		if (UObject* Asset = LoadAsset(Path))
			Assets.Add(Asset);
}

static TArray<TSharedPtr<FStreamableHandle>> Requests;

TSharedPtr<FStreamableHandle> FStreamableManager::RequestAsyncLoad(
	const TArray<FSoftObjectPath>& Paths, FStreamableDelegate OnLoaded)
{
	return Requests.Add_GetRef(MakeShared<FStreamableHandle>(Paths, MoveTemp(OnLoaded)));
}

void FStreamableManager::Tick(double Seconds)
{
	using FClock = std::chrono::steady_clock;
	const FClock::time_point End =
		FClock::now() + std::chrono::duration_cast<FClock::duration>(std::chrono::duration<double>(Seconds));
	// Requests made by those who are answered now wait for the next frame.
	for (int32 Waiting = Requests.Num(); Waiting > 0; --Waiting)
	{
		const TSharedPtr<FStreamableHandle> Request = Requests[0];
		Requests.RemoveAt(0);
		Request->WaitUntilComplete();
		const FStreamableDelegate OnLoaded = Request->OnLoaded;
		OnLoaded.ExecuteIfBound();
		if (FClock::now() >= End)
			return;
	}
}
