/*
 * Keeps scores by board and account, and turns them into the JSON texts of a server. Enter puts
 * rivals and the player on a board, AddScores changes scores, and GetScores sorts the board anew
 * for each question, so places are never stored. Names and pictures of rivals follow from the
 * account number alone, and their profiles from that and the player's own. The class takes no
 * lock, so whoever shares it between threads has to.
 */
#include "Support/TestRankings.h"

#include "Fighter/PG2FighterAppearance.h"
#include "Fighter/PG2FighterBasicInfo.h"
#include "Fighter/PG2RecordJson.h"
#include "Profile/PlayerProfileKeys.h"
#include "Server/PG2ServerAccount.h"

#include <algorithm>

namespace
{
const char* const Names[] = {"Rocco", "Iron Ivo", "Kid Lemon", "Big Bao", "Duke", "Santos", "Thunder", "Milo", "Viktor",
	"Tank", "El Rayo", "Smiler"};

std::string GetName(int32 AccountId)
{
	// Account 1001 leaves 5 and is "Santos". After twelve rivals the names come again, so 1013 has
	// the same one.
	return Names[static_cast<size_t>(AccountId) % std::size(Names)];
}

std::string GetPicture(int32 AccountId)
{
	constexpr int32 PictureCount = 16;
	return "IT_players_profile_avatar_" + std::to_string(AccountId % PictureCount + 1);
}

/** A player as the others see him. */
std::string Describe(int32 AccountId, bool bIsPlayer)
{
	const std::string Id = std::to_string(AccountId), Picture = GetPicture(AccountId);
	// The value of "ad" is itself JSON, packed in a string, hence the doubled escapes. The
	// player's own entry has none.
	return "{\"aid\":" + Id + ",\"an\":\"" + (bIsPlayer ? "You" : GetName(AccountId))
		+ (bIsPlayer ? "\"}"
					 : "\",\"ad\":\"{\\\"a\\\":\\\"" + Picture + "\\\",\\\"l\\\":" + std::to_string(AccountId % 50 + 1)
					+ "}\"}");
}

/** What the expressions of queries come to: "if (playerpos != -1, playerpos - 5, size - 11)". */
int32 FindStart(const FString& From, int32 PlayerPosition, int32 Size, int32 Count)
{
	const FString Offset = TEXT("playerpos - ");
	const int32 Found = From.Find(Offset);
	if (Found == INDEX_NONE)
		return FCString::Atoi(*From);
	// With "playerpos - 5", a player at 20 gives 15, and one at 2 gives 0 instead of -3. Who isn't
	// on the board gets its end: 61 lines and a count of 11 start at 50. The "size - 11" in the
	// text isn't read.
	return std::max(
		PlayerPosition < 0 ? Size - Count : PlayerPosition - FCString::Atoi(*From.Mid(Found + Offset.Len())), 0);
}
}

std::string FTestRankings::Join(const FJsonObject& Ask, int32 PlayerId, int64 Now)
{
	const int32 BoardId = Ask.GetIntegerField(TEXT("tid"));
	Enter(BoardId, PlayerId);
	return "{\"tid\":" + std::to_string(BoardId) + ",\"bid\":" + std::to_string(BoardId)
		+ ",\"lid\":1,\"n\":\"OnlineFight\",\"st\":1,\"et\":4000000000,\"rst\":" + std::to_string(Now - 3600)
		+ ",\"ret\":" + std::to_string(End > 0 ? End : Now + 2 * 86400) + "}";
}

void FTestRankings::Enter(int32 BoardId, int32 PlayerId)
{
	std::map<int32, int32>& Board = Boards[BoardId];
	// Rivals come in only while the board has fewer lines than their number, from 1900 points down
	// to 425 for the sixtieth. A player who stands there already takes up one line, so 59 of 60
	// are added.
	for (int32 Index = 0; static_cast<int32>(Board.size()) < Rivals && Index < Rivals; ++Index)
		Board[FirstRival + Index] = 1900 - 25 * Index;
	// Leaves the score of who has joined before.
	Board.emplace(PlayerId, 0);
}

std::vector<std::pair<int32, int32>> FTestRankings::Sort(int32 BoardId) const
{
	const auto Board = Boards.find(BoardId);
	if (Board == Boards.end())
		return {};
	std::vector<std::pair<int32, int32>> Lines(Board->second.begin(), Board->second.end());
	// The lines come from a map in order of account numbers, and a stable sort keeps that order
	// among equal scores, so places don't change between calls.
	std::stable_sort(Lines.begin(), Lines.end(),
		[bTimes = BoardId >= FirstBoardOfTimes && BoardId <= LastBoardOfTimes](const auto& A, const auto& B)
		{ return bTimes ? A.second < B.second : A.second > B.second; });
	return Lines;
}

int32 FTestRankings::GetPlace(int32 BoardId, int32 AccountId) const
{
	const std::vector<std::pair<int32, int32>> Lines = Sort(BoardId);
	const auto Line =
		std::find_if(Lines.begin(), Lines.end(), [AccountId](const auto& Other) { return Other.first == AccountId; });
	return Line == Lines.end() ? -1 : static_cast<int32>(Line - Lines.begin());
}

std::string FTestRankings::GetScores(const FJsonObject& Ask, int32 PlayerId)
{
	// Only the first board of the first question is answered.
	const FJsonObject& Query = *Ask.GetArrayField(TEXT("asks"))[0]->AsObject();
	const int32 BoardId = static_cast<int32>(Query.GetArrayField(TEXT("brds"))[0]->AsNumber());
	if (!Boards.contains(BoardId))
		return "";
	const std::vector<std::pair<int32, int32>> Lines = Sort(BoardId);
	const int32 Size = static_cast<int32>(Lines.size());
	const int32 Position = GetPlace(BoardId, PlayerId);

	// Unless a range is asked for, it is the player's line alone. When he isn't there, the count 0
	// keeps the loop below from using -1 as an index.
	int32 First = Position, Count = Position < 0 ? 0 : 1;
	if (Query.GetStringField(TEXT("t")) == TEXT("r"))
	{
		const FJsonObject& Range = *Query.GetObjectField(TEXT("prms"));
		Count = Range.GetIntegerField(TEXT("c"));
		First = FindStart(Range.GetStringField(TEXT("f")), Position, Size, Count);
	}
	std::string Players, Scores;
	for (int32 Place = First; Place < std::min(First + Count, Size); ++Place)
	{
		const auto& [AccountId, Score] = Lines[static_cast<size_t>(Place)];
		const std::string Id = std::to_string(AccountId), Comma = Scores.empty() ? "" : ",";
		Players += Comma + Describe(AccountId, AccountId == PlayerId);
		Scores +=
			Comma + "{\"aid\":" + Id + ",\"p\":" + std::to_string(Place) + ",\"s\":" + std::to_string(Score) + "}";
	}
	return "{\"plrs\":[" + Players + "],\"resp\":[{\"id\":0,\"brds\":[{\"bid\":" + std::to_string(BoardId)
		+ ",\"plrs\":[" + Scores + "]}]}]}";
}

std::string FTestRankings::AddScores(const FJsonObject& Ask, int32 PlayerId, int64 Now)
{
	std::string Answer;
	for (const TSharedPtr<FJsonValue>& Value : Ask.GetArrayField(TEXT("scrs")))
	{
		const int32 BoardId = Value->AsObject()->GetIntegerField(TEXT("b"));
		// Creates the board and the line, with 0, when they are missing. What "c" holds is added
		// to the score, and the answer gives the sum.
		int32& Score = Boards[BoardId][PlayerId];
		Score += Value->AsObject()->GetIntegerField(TEXT("c"));
		Answer += (Answer.empty() ? "" : ",") + std::string("{\"b\":") + std::to_string(BoardId)
			+ ",\"v\":" + std::to_string(Score) + ",\"ts\":" + std::to_string(Now) + "}";
	}
	return "[" + Answer + "]";
}

int32 FTestRankings::GetScore(int32 BoardId, int32 AccountId) const
{
	const auto Board = Boards.find(BoardId);
	if (Board == Boards.end())
		return 0;
	const auto Line = Board->second.find(AccountId);
	return Line == Board->second.end() ? 0 : Line->second;
}

std::string FTestRankings::MakeProfile(const std::string& PlayersOwn, int32 AccountId)
{
	const TSharedPtr<FJsonObject> Profile = UnpackJson(FString::FromUtf8(PlayersOwn.c_str()));
	if (!Profile)
		return "";
	const TSharedPtr<FJsonObject> Fighter =
		Profile->GetObjectField(FPlayerProfileKeys::Fighters[0])->GetObjectField(TEXT("F"));
	// No two are alike, and none is like the player.
	const int32 Number = AccountId - FirstRival + 1;
	FFighterBasicInfo Who = FFighterBasicInfo::FromJson(Fighter->GetObjectField(TEXT("b")));
	Who.Name = FString::FromUtf8(GetName(AccountId).c_str());
	Who.CountryCode = TEXT("BR");
	Who.Specialization = static_cast<EFighterSpecialization>(Number % TrainedStatCount + 1);
	// Account 1001 has the Number 1, which makes 1001 here, 11 wins and 6 KOs.
	Who.BasicValue = 1000 + Number;
	Who.Record.Wins = 10 + Number;
	Who.Record.KOs = 5 + Number;
	Who.Record.Losses = 2 + Number;
	Who.Record.Draws = 1 + Number;
	// Comes on top of the player's own experience, while the values above replace his.
	Who.Stats.Experience += 1000 * Number;
	Fighter->SetObjectField(TEXT("b"), Who.ToJson());
	Profile->SetStringField(TEXT("APA"), FString::FromUtf8(GetPicture(AccountId).c_str()));
	// 0 stands for a VIP.
	Profile->SetNumberField(TEXT("vi"), Number % 2);
	Profile->SetNumberField(TEXT("vp"), 1000 * Number);
	FFighterAppearance Appearance;
	// Read first, so that whatever isn't set below stays as the player has it.
	FRecordJson::Read(Fighter->GetObjectField(TEXT("a")), Appearance);
	Appearance.EquippedItems[static_cast<int32>(ECustomizableAppearanceType::ECAT_Gloves)] = TEXT("normal_gloves_1");
	Appearance.EquippedItems[static_cast<int32>(ECustomizableAppearanceType::ECAT_Pants)] = TEXT("normal_pants_2");
	Appearance.SkinTone = 200;
	Fighter->SetObjectField(TEXT("a"), FRecordJson::Write(Appearance));
	return PackJson(Profile).ToUtf8();
}
