/*
 * Builds a mesh from a text file that describes it by solids. Find keeps one mesh a file and reads
 * the text only if FMeshFile has none to give. Load first reads all lines, which collect solids in
 * parts and set joints, swellings and prints aside. Then it builds the parts in their order and
 * lets the joints, morphs, the skin below and the prints follow, since these work on finished
 * vertices. Rigid has one flag a vertex throughout, which tells facets from skin.
 */
#include "Scene/SolidsFile.h"

#include "Core/Crypto/Digest.h"
#include "Core/Files/FileHelper.h"
#include "Core/Forever.h"
#include "Core/Log.h"
#include "Object/AssetFiles.h"
#include "Scene/Facets.h"
#include "Scene/MeshFile.h"
#include "Scene/Sculptor.h"
#include "Scene/SkinBelow.h"
#include "Scene/SkinDye.h"

#include <cwctype>

DEFINE_LOG_CATEGORY_STATIC(LogSolids, Log, All);

// A missing number repeats the one before it: "2" gives 2, 2, 2 and "2 5" gives 2, 5, 5. Without
// any number all three are Missing.
FVector FSolidsFile::FLine::TakeVector(float Missing)
{
	const float X = IsNumberNext() ? TakeNumber() : Missing;
	const float Y = IsNumberNext() ? TakeNumber() : X;
	const float Z = IsNumberNext() ? TakeNumber() : Y;
	return {X, Y, Z};
}

FSceneColor FSolidsFile::FLine::TakeColor()
{
	const FString Word = Take();
	const auto IsHex = [](TCHAR Letter) { return std::iswxdigit(static_cast<wint_t>(Letter)) != 0; };
	// Six hex digits are a colour, all else is a name. A name must not look like one: "facade"
	// would be read as a colour.
	if (Word.Len() == 6 && std::all_of(*Word, *Word + Word.Len(), IsHex))
		return {NAME_None, FColor::FromHex(Word)};
	return {FName(Word), FLinearColor::Gray};
}

// The file alone is the key, so the bones of the first call shape the mesh that later calls get.
// It is shared; who wants to change it must copy it, as TakeOver does.
FSceneMeshRef FSolidsFile::Find(const TCHAR* Kind, const FString& MeshName, const TMap<FName, FVector>& Bones)
{
	static auto& Known = MakeForever<TMap<FString, FSceneMeshRef>>();
	const FAssetFile* Asset = FAssetFiles::FindOfKind(Kind, MeshName);
	if (!Asset)
		return nullptr;
	if (!Known.Contains(Asset->File))
	{
		// Who wants to be made from himself finds nothing.
		Known.Add(Asset->File, nullptr);
		FSceneMeshRef Mesh = FMeshFile::Load(Kind, MeshName, GetSource(Kind, MeshName, Bones));
		if (!Mesh)
			Mesh = FSolidsFile(Kind, Asset->File, Bones).Load();
		// Loading may come back here for another mesh and make the map grow. That is why the
		// result is added anew and no reference to the first entry is kept.
		Known.Add(Asset->File, Mesh);
	}
	return Known.FindRef(Asset->File);
}

/** The mesh that this one begins with or lies on; empty without one. */
static FString GetOther(const std::string& Text)
{
	// The line break in front lets a word on the very first line be found too.
	const std::string Lines = "\n" + Text;
	for (const std::string_view Word : {"\nfrom ", "\non "})
	{
		const size_t Line = Lines.find(Word);
		if (Line == std::string::npos)
			continue;
		const size_t Start = Line + Word.size();
		// If the name ends the text, the count is far too large, and substr stops at the end by
		// itself.
		return FString(Lines.substr(Start, Lines.find_first_of(" \r\n", Start) - Start).c_str());
	}
	return FString();
}

// A checksum over what shapes the mesh. The bones belong to it because solids are placed relative
// to them: a moved bone must give another number even if the text is the same. Each step starts
// from the sum before it, so the order counts as well.
uint32 FSolidsFile::GetSource(const TCHAR* Kind, const FString& MeshName, const TMap<FName, FVector>& Bones)
{
	uint32 Source = 0;
	for (const auto& [Name, Place] : Bones)
		Source = FCrc::MemCrc32(&Place, sizeof(Place), FCrc::StrCrc32(*Name.ToString(), Source));
	// Each may begin with another one, but none with itself.
	constexpr int32 LongestLine = 8;
	FString Next = MeshName;
	// The limit also ends the walk when two files name each other.
	for (int32 Generation = 0; Generation < LongestLine && !Next.IsEmpty(); ++Generation)
	{
		const FAssetFile* Asset = FAssetFiles::FindOfKind(Kind, Next);
		std::string Text;
		if (!Asset || !FFileHelper::LoadFileToUtf8(Text, *Asset->File))
			break;
		Source = FCrc::MemCrc32(Text.data(), static_cast<int32>(Text.size()), Source);
		Next = GetOther(Text);
	}
	return Source;
}

FSceneMeshRef FSolidsFile::Load()
{
	Mesh = MakeShared<FSceneMesh>();
	// Number 0 of each exists before the first line is read: an element, the bone without a name
	// that stands for "-", and a part for solids that come before any "skin" or "facets".
	Mesh->Elements.AddDefaulted();
	Mesh->Bones.Add(NAME_None);
	Mesh->BindPlaces.AddDefaulted();
	Parts.AddDefaulted();

	TArray<FString> Lines;
	FFileHelper::LoadFileToStringArray(Lines, *File);
	for (const FString& Text : Lines)
	{
		// Empty lines count too, so that Complain names the line as an editor shows it.
		++LineNumber;
		FLine Line;
		Text.ParseIntoArrayWS(Line.Words);
		// Only a word that begins with # starts a comment; inside a word it is a letter like
		// others.
		const int32 Comment = Line.Words.IndexOfByPredicate([](const FString& Word) { return Word[0] == '#'; });
		if (Comment != INDEX_NONE)
			Line.Words.SetNum(Comment);
		if (!Line.IsOver())
			ReadLine(Line);
	}

	// The order of the parts matters: facets lie on the skin that is there when their turn comes.
	for (const FPart& Part : Parts)
	{
		if (Part.Cell > 0.0f)
			FSculptor(Part.Solids, Part.Cell).Build(*Mesh);
		else
			AddFacets(Part);
		// What the sculptor has added gets false here and so counts as skin. AddFacets has already
		// set the flags of its own vertices.
		Rigid.SetNum(Mesh->Vertices.Num());
	}
	for (FSceneVertex& Vertex : Mesh->Vertices)
	{
		const FVector& Bone = Mesh->BindPlaces[Vertex.Bones[0]];
		// The last vertex of an element decides. This comes before BendSkin, which may put a
		// joint's bone into the first slot.
		Mesh->Elements[Vertex.Element].Crown = {Bone.X, Bone.Y};
		if (Vertex.Way.IsZero())
			Vertex.Way = Vertex.Normal;
	}
	for (const FSceneJoint& Joint : Mesh->Joints)
		BendSkin(Joint);
	for (const FSwelling& Swelling : Swellings)
		AddMorph(Swelling);
	if (Below)
		LayOnSkinBelow();
	// Prints keep numbers of vertices, so they wait until no dye cuts triangles any more.
	for (const FPrinting& Printing : Printings)
		AddPrint(Printing);
	return Mesh;
}

// Adds the solids of a part one after the other. Skin looks into the same mesh that grows here,
// but holds only the vertices it was given, so facets never lie on other facets.
void FSolidsFile::AddFacets(const FPart& Part)
{
	FFacets Facets(*Mesh, Part.Spacing);
	FSkinBelow Skin(*Mesh);
	// What this file swells itself comes later.
	const bool bSwells = !Mesh->Morphs.IsEmpty() || !Swellings.IsEmpty();
	for (int32 Vertex = 0; Vertex < Rigid.Num(); ++Vertex)
	{
		if (!Rigid[Vertex])
			Skin.Add(Vertex);
	}
	for (const FSolid& Solid : Part.Solids)
	{
		if (Solid.bDyes)
			FSkinDye(*Mesh, Solid).Apply(0, 0);
		else
			Facets.Add(Solid);
		// Rigid is as long as the mesh was before this solid, so the loop meets just the vertices
		// that are new. Those from a dye's cuts join the skin; the others are laid on it.
		for (int32 Vertex = Rigid.Num(); Vertex < Mesh->Vertices.Num(); ++Vertex)
		{
			Rigid.Add(!Solid.bDyes);
			if (Solid.bDyes)
				Skin.Add(Vertex);
			else if (bSwells)
				LayOnOwnSkin(Skin, Solid, Vertex);
		}
	}
}

void FSolidsFile::LayOnOwnSkin(FSkinBelow& Skin, const FSolid& Solid, int32 Vertex)
{
	// A buckle keeps its shape, and a lace follows the foot.
	constexpr float LargestStiff = 5.0f;
	const bool bStiff = Solid.Kind != FSolid::EKind::Limb && Solid.GetReach() <= LargestStiff;
	// Asked at a single place, the skin gives all vertices of a stiff solid the same way and
	// distances, so it moves as a whole. A ball with radii 2, 3 and 4 reaches 4 and is stiff; one
	// that reaches 6 is not.
	Skin.Carry(*Mesh, Vertex, bStiff ? Solid.GetCentre() : Mesh->Vertices[Vertex].Position);
}

void FSolidsFile::LayOnSkinBelow()
{
	FSkinBelow Skin(*Below);
	for (int32 Vertex = 0; Vertex < Below->Vertices.Num(); ++Vertex)
	{
		// Both meshes number their bones on their own, so names are compared. Only the first bone
		// of a vertex counts, and without any names the whole skin below holds.
		if (BonesBelow.IsEmpty() || BonesBelow.Contains(Below->Bones[Below->Vertices[Vertex].Bones[0]]))
			Skin.Add(Vertex);
	}
	// This replaces the ways that Load has set before, for facets and skin alike.
	for (int32 Vertex = 0; Vertex < Mesh->Vertices.Num(); ++Vertex)
		Skin.Carry(*Mesh, Vertex, Mesh->Vertices[Vertex].Position);
}

// Replaces the whole mesh, with its bones and elements. Lines before "from" that have filled these
// are lost, and bone numbers already given out no longer fit, so it belongs at the top of the
// file.
void FSolidsFile::TakeOver(const FString& MeshName)
{
	if (const FSceneMeshRef Other = Find(Kind, MeshName, Bones))
	{
		// A copy, because Find goes on handing out the other one.
		Mesh = MakeShared<FSceneMesh>(*Other);
		Rigid.Init(false, Mesh->Vertices.Num());
	}
	else
		Complain(FString::Printf(TEXT("there is no \"%s\" to begin with"), *MeshName));
}

// Lays a picture on the triangles within a box, seen along the box's Y axis. The triangles stay as
// they are; the print lists their corners again, each with its place in the picture.
void FSolidsFile::AddPrint(const FPrinting& Printing)
{
	const FSolid& Box = Printing.Solid;
	FScenePrint& Print = Mesh->Prints.Add_GetRef(Printing.Print);
	Print.Element = Box.Element;
	// The same steps as in FSolid::GetDistance: first mirror, then undo the turn.
	const auto ToBox = [&Box](FVector Way)
	{
		Way.X = Box.bMirrored ? -Way.X : Way.X;
		return Box.Turn.UnrotateVector(Way);
	};
	FVector Centre = Box.From;
	Centre.X = Box.bMirrored ? -Centre.X : Centre.X;
	for (int32 First = 0; First + 2 < Mesh->Triangles.Num(); First += 3)
	{
		FVector2D Places[3];
		bool bInside = true;
		for (int32 Corner = 0; Corner < 3 && bInside; ++Corner)
		{
			const FSceneVertex& Vertex = Mesh->Vertices[Mesh->Triangles[First + Corner]];
			const FVector Place = ToBox(Vertex.Position - Centre);
			// What looks away belongs to the other side of the body.
			bInside = FMath::Abs(Place.Y) <= Box.Size.Y && ToBox(Vertex.Normal).Y > 0.0f;
			// The box spans the picture from 0 to 1, with Z upside down. If Size.X is 4, a corner
			// at 2 lands at 0.75.
			Places[Corner] = {0.5f + Place.X / (2.0f * Box.Size.X), 0.5f - Place.Z / (2.0f * Box.Size.Z)};
		}
		const auto IsBeside = [&Places](float FVector2D::*Axis)
		{
			// A triangle is left out only if all corners are beyond the same side. One that
			// crosses the picture's edge stays, with places below 0 or above 1.
			const float Low = FMath::Min3(Places[0].*Axis, Places[1].*Axis, Places[2].*Axis);
			return Low >= 1.0f || FMath::Max3(Places[0].*Axis, Places[1].*Axis, Places[2].*Axis) <= 0.0f;
		};
		// bInside has to be asked first: when it is false, the loop may have stopped before all
		// places were filled.
		if (!bInside || IsBeside(&FVector2D::X) || IsBeside(&FVector2D::Y))
			continue;
		if (Printing.Half != EPictureHalf::Both)
		{
			// Beyond a half lies the other one.
			if (std::any_of(std::begin(Places), std::end(Places),
					[](const FVector2D& Place) { return Place.X < 0.0f || Place.X > 1.0f; }))
				continue;
			// A half with the value 0 takes places from 0 to 0.5, one with 1 those from 0.5 to 1.
			// So 0.4 becomes 0.2 or 0.7.
			for (FVector2D& Place : Places)
				Place.X = (Place.X + static_cast<float>(Printing.Half)) * 0.5f;
		}
		for (int32 Corner = 0; Corner < 3; ++Corner)
		{
			Print.Corners.Add(Mesh->Triangles[First + Corner]);
			Print.Places.Add(Places[Corner]);
		}
	}
}

void FSolidsFile::AddMorph(const FSwelling& Swelling)
{
	FSceneMorph& Morph = Mesh->FindOrAddMorph(Swelling.Name);
	// Several solids may swell by the same name.
	const FSceneMorph Others = std::exchange(Morph, {Swelling.Name, {}, {}});
	// Writes the morph anew as the sum of old and new distances. Next walks through the old list
	// only once, so its vertices must be in rising order; one out of order would hold up all that
	// follow.
	for (int32 Vertex = 0, Next = 0; Vertex < Mesh->Vertices.Num(); ++Vertex)
	{
		float Distance = GetDistance(Swelling, Vertex);
		if (Others.Vertices.IsValidIndex(Next) && Others.Vertices[Next] == Vertex)
			Distance += Others.Distances[Next++];
		Morph.Add(Vertex, Distance);
	}
}

// Rises smoothly from 0 at the solid's surface to the full distance at a depth of its smallest
// size. With a depth of 4, a vertex 1 inside has a share of 0.25 and moves by about 0.16 of the
// distance.
float FSolidsFile::GetDistance(const FSwelling& Swelling, int32 Vertex) const
{
	const FSolid& Solid = Swelling.Solid;
	const float Depth = FMath::Min3(Solid.Size.X, Solid.Size.Y, Solid.Size.Z);
	const float Share = FMath::Clamp(-Solid.GetDistance(Mesh->Vertices[Vertex].Position) / Depth, 0.0f, 1.0f);
	return Swelling.Distance * Share * Share * (3.0f - 2.0f * Share);
}

void FSolidsFile::ReadLine(FLine& Line)
{
	const FString Word = Line.Take();
	if (Word == TEXT("skin") || Word == TEXT("facets"))
	{
		// Solids go into the last part, so this line decides about all that follow until the next
		// one. The lower limit keeps Cell above 0, by which Load knows a skin from facets.
		FPart& Part = Parts.AddDefaulted_GetRef();
		(Word == TEXT("skin") ? Part.Cell : Part.Spacing) = FMath::Max(Line.TakeNumber(), 0.2f);
	}
	else if (Word == TEXT("from"))
		TakeOver(Line.Take());
	else if (Word == TEXT("on"))
	{
		Below = Find(Kind, Line.Take(), Bones);
		while (!Line.IsOver())
			BonesBelow.Add(FName(Line.Take()));
	}
	else if (Word == TEXT("joint"))
		ReadJoint(Line);
	else if (Word == TEXT("ball"))
		ReadSolid(FSolid::EKind::Ball, Line);
	else if (Word == TEXT("limb"))
		ReadSolid(FSolid::EKind::Limb, Line);
	else if (Word == TEXT("box"))
		ReadSolid(FSolid::EKind::Box, Line);
	else
		ReadMaterial(Word, Line);
}

// ReadLine sends each word here that it doesn't know itself, so this is also where wrong ones are
// reported.
void FSolidsFile::ReadMaterial(const FString& Word, FLine& Line)
{
	const int32 Index = FMath::Clamp(FMath::TruncToInt(Line.TakeNumber()), 0, 255);
	// The array may move when it grows, so the reference to the element is taken only afterwards.
	if (Mesh->Elements.Num() <= Index)
		Mesh->Elements.SetNum(Index + 1);
	FSceneElement& Element = Mesh->Elements[Index];
	if (Word == TEXT("element"))
	{
		// The options work in the order they are written. "like" replaces the whole element and
		// undoes what stands before it; it reaches no further than the element's own number.
		while (!Line.IsOver())
		{
			const FString Option = Line.Take();
			if (Option == TEXT("color"))
				Element.Color = Line.TakeColor().Color;
			else if (Option == TEXT("like"))
				Element = FSceneElement(Mesh->Elements[FMath::Clamp(FMath::TruncToInt(Line.TakeNumber()), 0, Index)]);
			else if (Option == TEXT("shine"))
				Element.Shine = Line.TakeNumber();
			else if (Option == TEXT("glow"))
				Element.Glow = Line.TakeNumber();
			else if (Option == TEXT("strands") || Option == TEXT("curls"))
			{
				Element.Strands = Line.TakeNumber();
				Element.bCurly = Option == TEXT("curls");
			}
			else
				Complain(FString::Printf(TEXT("an element has no \"%s\""), *Option));
		}
		return;
	}
	if (Word != TEXT("ramp") && Word != TEXT("cover") && Word != TEXT("paint"))
		return Complain(FString::Printf(TEXT("\"%s\" is no word for a line"), *Word));

	FSceneTint& Tint = Element.Tints.AddDefaulted_GetRef();
	Tint.Parameter = FName(Line.Take());
	Tint.bCovers = Word == TEXT("cover");
	while (!Line.IsOver())
		Tint.Colors.Add(Line.TakeColor());
}

void FSolidsFile::ReadJoint(FLine& Line)
{
	const uint8 Upper = FindBone(Line.Take()), Lower = FindBone(Line.Take());
	AddJoint(Upper, Lower);
	if (Line.Take() == TEXT("both"))
		AddJoint(FindTwinBone(Upper), FindTwinBone(Lower));
}

// A joint is a bone of its own, without a name, at the place of the lower one. Bones and
// BindPlaces must grow together, since one number serves both.
void FSolidsFile::AddJoint(uint8 Upper, uint8 Lower)
{
	// The place is copied first, because it comes from the array that is about to grow.
	Mesh->BindPlaces.Add(FVector(Mesh->BindPlaces[Lower]));
	Mesh->Joints.Add({static_cast<uint8>(Mesh->Bones.Add(NAME_None)), Upper, Lower});
}

// Gives the joint what upper and lower bone hold in equal parts. Vertices that don't hang on both
// are left alone.
void FSolidsFile::BendSkin(const FSceneJoint& Joint)
{
	for (FSceneVertex& Vertex : Mesh->Vertices)
	{
		const auto FindSlot = [&Vertex](uint8 Bone)
		{
			int32 Slot = 0;
			while (Slot < FSceneVertex::MaxBones && (Vertex.Bones[Slot] != Bone || Vertex.Shares[Slot] <= 0.0f))
				++Slot;
			return Slot;
		};
		int32 Heavy = FindSlot(Joint.Upper), Light = FindSlot(Joint.Lower);
		if (Heavy == FSceneVertex::MaxBones || Light == FSceneVertex::MaxBones)
			continue;
		if (Vertex.Shares[Heavy] < Vertex.Shares[Light])
			std::swap(Heavy, Light);
		// The sum of the shares stays the same: 0.7 and 0.3 become 0.4 for the heavier bone and
		// 0.6 for the joint.
		Vertex.Shares[Heavy] -= Vertex.Shares[Light];
		Vertex.Shares[Light] *= 2.0f;
		Vertex.Bones[Light] = Joint.Bone;
		// Nobody looks behind an empty slot.
		for (const int32 Slot : {0, 1, 0})
		{
			if (Vertex.Shares[Slot] >= Vertex.Shares[Slot + 1])
				continue;
			std::swap(Vertex.Shares[Slot], Vertex.Shares[Slot + 1]);
			std::swap(Vertex.Bones[Slot], Vertex.Bones[Slot + 1]);
		}
	}
}

void FSolidsFile::ReadSolid(FSolid::EKind Kind, FLine& Line)
{
	FSolid Solid;
	FRepeat Repeat;
	Solid.Kind = Kind;
	Solid.Bone = FindBone(Line.Take());
	Solid.From = Mesh->BindPlaces[Solid.Bone] + Line.TakeVector();
	// A limb without "to" ends where it begins, and so is a ball.
	Solid.To = Solid.From;
	// ReadOption fills these members, so what the line before has left there must go first.
	SwellName.Empty();
	Print = FScenePrint();
	PrintHalf = EPictureHalf::Both;
	while (!Line.IsOver())
		ReadOption(Line.Take(), Line, Solid, Repeat);
	if (!Print.Texture.IsNone())
	{
		// A print isn't a body: its solid only says where the picture goes and never enters a
		// part. The first is stored as a copy before Solid is turned into its twin.
		Printings.Add({Solid, Print, PrintHalf});
		Solid.bMirrored = true;
		Solid.Element = Repeat.TwinElement;
		if (Repeat.bBoth)
			Printings.Add({Solid, Print, PrintHalf});
		return;
	}
	if (SwellName.IsEmpty())
		return AddSolid(Solid, Repeat);
	// A swelling only measures with its solid, so the twin needs no bone or element of its own.
	Swellings.Add({Solid, SwellDistance, FName(SwellName)});
	Solid.bMirrored = true;
	if (Repeat.bBoth)
		Swellings.Add({Solid, SwellDistance, FName(SwellName)});
}

void FSolidsFile::ReadOption(const FString& Word, FLine& Line, FSolid& Solid, FRepeat& Repeat)
{
	if (Word == TEXT("size"))
		Solid.Size = Line.TakeVector(1.0f);
	else if (Word == TEXT("to"))
	{
		// The far end may start from another bone, but the solid still hangs on the first one.
		const uint8 Bone = FindBone(Line.Take());
		Solid.To = Mesh->BindPlaces[Bone] + Line.TakeVector();
	}
	else if (Word == TEXT("turn"))
	{
		const FVector Angles = Line.TakeVector();
		Solid.Turn = FRotator(Angles.X, Angles.Y, Angles.Z).Quaternion();
	}
	else if (Word == TEXT("element"))
	{
		Solid.Element = static_cast<uint8>(Line.TakeNumber());
		Repeat.TwinElement = Line.IsNumberNext() ? static_cast<uint8>(Line.TakeNumber()) : Solid.Element;
	}
	else if (Word == TEXT("blend"))
		Solid.Blend = Line.TakeNumber();
	else if (Word == TEXT("round"))
		Solid.Rounding = Line.TakeNumber();
	else if (Word == TEXT("carve"))
		Solid.bCarves = true;
	else if (Word == TEXT("swell"))
	{
		// All words up to "both" become the name, so other options have to stand before "swell".
		SwellDistance = Line.TakeNumber();
		SwellName = Line.Take();
		// Names may have several words.
		while (!Line.IsOver() && Line.Words[Line.Next] != TEXT("both"))
			SwellName += TEXT(" ") + Line.Take();
	}
	else if (Word == TEXT("print"))
	{
		Print.Texture = FName(Line.Take());
		Print.Color = FName(Line.Take());
	}
	else if (Word == TEXT("left") || Word == TEXT("right"))
		PrintHalf = Word == TEXT("left") ? EPictureHalf::Left : EPictureHalf::Right;
	else if (Word == TEXT("by") || Word == TEXT("less"))
	{
		Print.Strength = FName(Line.Take());
		Print.bFades = Word == TEXT("less");
	}
	else if (Word == TEXT("dye"))
		Solid.bDyes = true;
	else if (Word == TEXT("both"))
		Repeat.bBoth = true;
	else if (Word == TEXT("turns"))
		Repeat.Turns = FMath::Max(FMath::TruncToInt(Line.TakeNumber()), 1);
	else
		Complain(FString::Printf(TEXT("a solid has no \"%s\""), *Word));
}

// Bones enter the mesh when a line first names them, so it holds no more than the file uses. An
// unknown one is reported and replaced by bone 0, and reading goes on.
uint8 FSolidsFile::FindBone(const FString& Name)
{
	if (Name == TEXT("-"))
		return 0;
	const FName Bone(Name);
	const int32 Found = Mesh->Bones.Find(Bone);
	if (Found != INDEX_NONE)
		return static_cast<uint8>(Found);
	const FVector* Place = Bones.Find(Bone);
	// Numbers are kept in a uint8, so there is no room after 256 bones.
	if (!Place || Mesh->Bones.Num() > 255)
	{
		Complain(FString::Printf(TEXT("the mesh has no bone \"%s\""), *Name));
		return 0;
	}
	Mesh->BindPlaces.Add(*Place);
	return static_cast<uint8>(Mesh->Bones.Add(Bone));
}

void FSolidsFile::AddSolid(const FSolid& Solid, const FRepeat& Repeat)
{
	TArray<FSolid>& Solids = Parts.Last().Solids;
	for (int32 Turn = 0; Turn < Repeat.Turns; ++Turn)
	{
		// The copies go around the origin of the mesh, not around the bone: 4 turns stand at 0,
		// 90, 180 and 270 degrees. All keep the same bone.
		const FQuat Rotation = FRotator(0.0f, 360.0f * Turn / Repeat.Turns, 0.0f).Quaternion();
		FSolid Turned = Solid;
		Turned.From = Rotation.RotateVector(Solid.From);
		Turned.To = Rotation.RotateVector(Solid.To);
		Turned.Turn = Rotation * Solid.Turn;
		Solids.Add(Turned);
	}
	if (!Repeat.bBoth)
		return;
	FSolid Twin = Solid;
	Twin.bMirrored = true;
	Twin.Bone = FindTwinBone(Solid.Bone);
	Twin.Element = Repeat.TwinElement;
	Solids.Add(Twin);
}

// "hand_l_x" gives "hand_r_x", which FindBone adds if it is new. A name without "_l_" is its own
// twin, as for bones in the middle.
uint8 FSolidsFile::FindTwinBone(uint8 Bone)
{
	const FString Name = Mesh->Bones[Bone].ToString();
	return Name.Contains(TEXT("_l_")) ? FindBone(Name.Replace(TEXT("_l_"), TEXT("_r_"))) : Bone;
}

void FSolidsFile::Complain(const FString& Sentence) const
{
	PG_LOG(LogSolids, Error, TEXT("%s:%d: %s."), *File, LineNumber, *Sentence);
}
