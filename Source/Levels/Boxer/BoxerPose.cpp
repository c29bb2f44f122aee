#include "Boxer/BoxerPose.h"

#include "Core/Files/FileHelper.h"
#include "Core/Log.h"
#include "Object/AssetFiles.h"

DEFINE_LOG_CATEGORY_STATIC(LogPoses, Log, All);

namespace
{
/** In the order of the pose's parts. */
const TCHAR* const PartNames[] = {TEXT("hips"), TEXT("hipturn"), TEXT("spine"), TEXT("head"), TEXT("lhand"),
	TEXT("rhand"), TEXT("larm"), TEXT("rarm"), TEXT("lfoot"), TEXT("rfoot"), TEXT("ltoes"), TEXT("rtoes"), TEXT("aim")};
static_assert(std::size(PartNames) == FBoxerPose::PartCount);

/** Of a place or a turn, in the mirror. */
FVector MirrorPlace(const FVector& V)
{
	return {V.X, -V.Y, V.Z};
}

FVector MirrorTurn(const FVector& V)
{
	return {V.X, -V.Y, -V.Z};
}

/** Left and right parts lie side by side. */
uint32 SwapPairs(uint32 Parts)
{
	constexpr uint32 Left = 1u << 4 | 1u << 6 | 1u << 8 | 1u << 10;
	return (Parts & ~(Left | Left << 1)) | (Parts & Left) << 1 | (Parts >> 1 & Left);
}
}

void FBoxerPose::BlendTo(const FBoxerPose& Other, float Alpha)
{
	for (int32 Part = 0; Part < PartCount; ++Part)
		GetParts()[Part] = FMath::Lerp(GetParts()[Part], Other.GetParts()[Part], Alpha);
}

void FBoxerPose::AddWay(const FBoxerPose& From, const FBoxerPose& To, float Share)
{
	for (int32 Part = 0; Part < PartCount; ++Part)
		GetParts()[Part] += (To.GetParts()[Part] - From.GetParts()[Part]) * Share;
}

bool FBoxerPose::IsNear(const FBoxerPose& Other) const
{
	constexpr float HairsBreadth = 0.5f;
	for (int32 Part = 0; Part < PartCount; ++Part)
	{
		if (!GetParts()[Part].Equals(Other.GetParts()[Part], HairsBreadth))
			return false;
	}
	return true;
}

FBoxerPose FBoxerPose::GetMirrored() const
{
	FBoxerPose Mirrored;
	Mirrored.Hips = MirrorPlace(Hips);
	Mirrored.HipTurn = MirrorTurn(HipTurn);
	Mirrored.Spine = MirrorTurn(Spine);
	Mirrored.Head = MirrorTurn(Head);
	Mirrored.LeftHand = MirrorPlace(RightHand);
	Mirrored.RightHand = MirrorPlace(LeftHand);
	Mirrored.LeftArm = RightArm;
	Mirrored.RightArm = LeftArm;
	Mirrored.LeftFoot = MirrorPlace(RightFoot);
	Mirrored.RightFoot = MirrorPlace(LeftFoot);
	Mirrored.LeftToes = MirrorTurn(RightToes);
	Mirrored.RightToes = MirrorTurn(LeftToes);
	Mirrored.Aim = {Aim.Y, Aim.X, Aim.Z};
	return Mirrored;
}

const FBoxerPoses& FBoxerPoses::Get()
{
	static const FBoxerPoses& Poses = *[]
	{
		const FAssetFile* Found = FAssetFiles::FindOfKind(TEXT("poses"), TEXT("Boxer"));
		return new FBoxerPoses(Found ? Found->File : FString());
	}();
	return Poses;
}

FBoxerPoses::FBoxerPoses(const FString& File)
{
	TArray<FString> Lines;
	FFileHelper::LoadFileToStringArray(Lines, *File);
	FEntry* Entry = nullptr;
	for (int32 Line = 0; Line < Lines.Num(); ++Line)
	{
		TArray<FString> Words;
		Lines[Line].ParseIntoArrayWS(Words);
		if (!Words.IsEmpty() && Words[0][0] != '#')
			ReadWords(Words, FString::Printf(TEXT("%s:%d"), *File, Line + 1), Entry);
	}
	AddMirrorImages();
	ApplyTo(Guard, TEXT("Guard"));
}

void FBoxerPoses::AddMirrorImages()
{
	const TMap<FName, FEntry> Own = Entries;
	for (const auto& [Name, Entry] : Own)
		Entries.Add(FName(Name.ToString() + TEXT("'")), {Entry.Pose.GetMirrored(), SwapPairs(Entry.Parts)});
}

void FBoxerPoses::ReadWords(const TArray<FString>& Words, const FString& Place, FEntry*& Entry)
{
	int32 Next = 0;
	const auto Take = [&] { return Next < Words.Num() ? Words[Next++] : FString(); };
	while (Next < Words.Num())
	{
		const FString Word = Take();
		if (Word == TEXT("pose"))
		{
			const FName Name(Take());
			Entry = &Entries.Add(Name, FEntry());
			continue;
		}
		if (Word == TEXT("like") && Entry)
		{
			*Entry = FEntry(Entries.FindRef(FName(Take())));
			continue;
		}
		const TCHAR* const* Part =
			std::find_if(std::begin(PartNames), std::end(PartNames), [&](const TCHAR* Name) { return Word == Name; });
		if (Part == std::end(PartNames) || !Entry)
		{
			PG_LOG(LogPoses, Error, TEXT("%s: a pose has no \"%s\"."), *Place, *Word);
			return;
		}
		const int32 Index = static_cast<int32>(Part - PartNames);
		FVector& Value = Entry->Pose.GetParts()[Index];
		Value.X = FCString::Atof(*Take());
		Value.Y = FCString::Atof(*Take());
		Value.Z = FCString::Atof(*Take());
		Entry->Parts |= 1u << Index;
	}
}

void FBoxerPoses::ApplyTo(FBoxerPose& Pose, const FName& Name) const
{
	const FEntry* Entry = Entries.Find(Name);
	if (!Entry)
		return;
	for (int32 Part = 0; Part < FBoxerPose::PartCount; ++Part)
	{
		if (Entry->Parts >> Part & 1)
			Pose.GetParts()[Part] = Entry->Pose.GetParts()[Part];
	}
}
