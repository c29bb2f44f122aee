#include "Animation/SkeletalMesh.h"
#include "Core/Log.h"
#include "Object/AssetFiles.h"
#include "Object/AssetLoading.h"
#include "Scene/MeshFile.h"
#include "Scene/SceneGathering.h"
#include "Scene/SolidsFile.h"

#include <cstdio>
#include <filesystem>

/** MeshSculptor CONTENT_FOLDER OUTPUT_FOLDER: makes the meshes of all bodies and things, so that the game needn't. */
int main(int Count, char** Words)
{
	if (Count != 3)
	{
		std::fprintf(stderr, "MeshSculptor CONTENT_FOLDER OUTPUT_FOLDER\n");
		return 2;
	}
	// Assets name classes of the game, which are neither here nor needed.
	FLog::SetPrinted(ELogVerbosity::Fatal);
	const std::filesystem::path Content = Words[1];
	FAssetFiles::Mount(Words[1]);
	for (const std::filesystem::directory_entry& Entry : std::filesystem::recursive_directory_iterator(Content))
	{
		const bool bBody = Entry.path().extension() == ".body";
		if (!bBody && Entry.path().extension() != ".solids")
			continue;
		const FString Name = Entry.path().stem().c_str();
		const std::string Package = "/Game" / std::filesystem::relative(Entry.path(), Content).replace_extension();
		const USkeletalMesh* Asset = bBody ? LoadObject<USkeletalMesh>(nullptr, *FString(Package.c_str())) : nullptr;
		const TMap<FName, FVector> Bones = Asset ? GetBindPlaces(*Asset) : TMap<FName, FVector>();
		const TCHAR* Kind = bBody ? TEXT("body") : TEXT("solids");
		const FSceneMeshRef Mesh = FSolidsFile::Find(Kind, Name, Bones);
		if (!Mesh || !FMeshFile::Save(Words[2], Kind, Name, FSolidsFile::GetSource(Kind, Name, Bones), *Mesh))
		{
			std::fprintf(stderr, "%s can't be made.\n", Entry.path().c_str());
			std::_Exit(1);
		}
	}
	// Assets stay until the end, and nobody waits for them.
	std::fflush(nullptr);
	std::_Exit(0);
}
