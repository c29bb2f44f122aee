#include "Scene/MeshFile.h"

#include "Core/Archive/MemoryArchive.h"
#include "Core/Files/FileHelper.h"
#include "Object/AssetFiles.h"

static FArchive& operator<<(FArchive& Archive, FSceneColor& Color)
{
	return Archive << Color.Parameter << Color.Color;
}

static FArchive& operator<<(FArchive& Archive, FSceneTint& Tint)
{
	return Archive << Tint.Parameter << Tint.Colors << Tint.bCovers;
}

static FArchive& operator<<(FArchive& Archive, FSceneElement& Element)
{
	return Archive << Element.Color << Element.Shine << Element.Glow << Element.Strands << Element.bCurly
				   << Element.Crown << Element.Tints;
}

static FArchive& operator<<(FArchive& Archive, FSceneMorph& Morph)
{
	return Archive << Morph.Name << Morph.Vertices << Morph.Distances;
}

static FArchive& operator<<(FArchive& Archive, FSceneJoint& Joint)
{
	return Archive << Joint.Bone << Joint.Upper << Joint.Lower;
}

static FArchive& operator<<(FArchive& Archive, FScenePrint& Print)
{
	return Archive << Print.Texture << Print.Color << Print.Strength << Print.bFades << Print.Element << Print.Corners
				   << Print.Places;
}

/** There are thousands, so they lie in the file as they do in memory. */
static void SerializeVertices(FArchive& Archive, TArray<FSceneVertex>& Vertices)
{
	constexpr int64 Size = sizeof(FSceneVertex);
	Vertices.SetNum(Archive.SerializeCount(Vertices.Num(), Size));
	Archive.Serialize(Vertices.GetData(), Vertices.Num() * Size);
}

static void SerializeMesh(FArchive& Archive, FSceneMesh& Mesh)
{
	SerializeVertices(Archive, Mesh.Vertices);
	Archive << Mesh.Triangles << Mesh.Elements << Mesh.Bones << Mesh.BindPlaces << Mesh.Joints << Mesh.Morphs
			<< Mesh.Prints;
}

static FString GetKindOfFile(const TCHAR* Kind)
{
	return FString(Kind) + TEXT(".mesh");
}

FSceneMeshRef FMeshFile::Load(const TCHAR* Kind, const FString& MeshName, uint32 Source)
{
	const FAssetFile* File = FAssetFiles::FindOfKind(*GetKindOfFile(Kind), MeshName);
	TArray<uint8> Bytes;
	if (!File || !FFileHelper::LoadFileToArray(Bytes, *File->File))
		return nullptr;
	FMemoryReader Reader(Bytes);
	uint32 MadeOf = 0;
	Reader << MadeOf;
	if (MadeOf != Source)
		return nullptr;
	const TSharedPtr<FSceneMesh> Mesh = MakeShared<FSceneMesh>();
	SerializeMesh(Reader, *Mesh);
	return Reader.IsError() ? nullptr : FSceneMeshRef(Mesh);
}

bool FMeshFile::Save(
	const FString& Folder, const TCHAR* Kind, const FString& MeshName, uint32 Source, const FSceneMesh& Mesh)
{
	FBufferArchive Writer;
	Writer << Source;
	FSceneMesh Copy = Mesh;
	SerializeMesh(Writer, Copy);
	return FFileHelper::SaveArrayToFile(Writer, *(Folder / MeshName + TEXT(".") + GetKindOfFile(Kind)));
}
