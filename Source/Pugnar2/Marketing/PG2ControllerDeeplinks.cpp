#include "Marketing/PG2ControllerDeeplinks.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Crypto/Digest.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2PopupDeeplinkRewardWidget.h"
#include "Platform/PlatformProcess.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/FindRow.h"
#include "Store/DueGifts.h"
#include "Store/PG2StoreUtils.h"

namespace
{
/** A text with this piece runs as a whole or not at all. */
const TCHAR* const AllOrNothingMarker = TEXT("all");
const TCHAR* const CommandSource = TEXT("Deeplink");
/** Reports tell tickets, contracts and energy apart from the rest by it. */
const TCHAR* const TicketSource = TEXT("DeepLink");
/** Of what was shown and not taken yet. */
const TCHAR* const DueName = TEXT("Links");
const TCHAR* const DueTicketsName = TEXT("LinkTickets");

bool IsTicket(const FString& Reward)
{
	for (const TCHAR* Kind : {TEXT("StandupTicket "), TEXT("BoxerContract "), TEXT("UnlimitedEnergy ")})
	{
		if (Reward.StartsWith(Kind))
			return true;
	}
	return false;
}
/** The bytes of the hash that a signature shows. */
constexpr int32 TagStart = 4;
constexpr int32 TagSize = 4;

FString FindLinkId(const TArray<FString>& Pieces)
{
	const FString* Piece = Pieces.FindByPredicate([](const FString& Each) { return Each.StartsWith(TEXT("@")); });
	return Piece ? Piece->RightChop(1) : FString();
}

/** Without a "-", the verb is empty. */
void SplitCommand(const FString& Command, FString& Verb, FString& Argument)
{
	Command.Split(TEXT("-"), &Verb, &Argument);
}
}

struct UPG2ControllerDeeplinks::FRewardVerb
{
	const TCHAR* Verb;
	/** What the player reads, before the number. */
	const TCHAR* Label;
	/** How the rest of the game calls it. */
	const TCHAR* Reward;
	bool bNumber = true;
	/** Without a number it is no command at all, so that it spoils nothing. */
	bool bMayLackNumber = false;
	/** Nothing else can be given by it. */
	const TCHAR* Beginning = nullptr;
};

const UPG2ControllerDeeplinks::FRewardVerb UPG2ControllerDeeplinks::RewardVerbs[] = {
	{TEXT("addcoins"), TEXT("coins "), TEXT("Coins ")},
	{TEXT("addgems"), TEXT("diamonds "), TEXT("Diamonds ")},
	{TEXT("addxp"), TEXT("XP "), TEXT("XP ")},
	{TEXT("addgoldcards"), TEXT("GoldTicket "), TEXT("GoldTicket ")},
	{TEXT("addsilvercards"), TEXT("SilverTicket "), TEXT("SilverTicket ")},
	{TEXT("addbronzecards"), TEXT("BronzeTicket "), TEXT("BronzeTicket ")},
	{TEXT("additem"), TEXT("Item "), TEXT("Item "), false},
	{TEXT("addskin"), TEXT("Item "), TEXT("Item "), false, false, TEXT("body")},
	{TEXT("addstanduptickets"), TEXT("StandupTickets "), TEXT("StandupTicket "), true, true},
	{TEXT("addboxercontracts"), TEXT("BoxerContracts "), TEXT("BoxerContract "), true, true},
	{TEXT("addunlimitedenergy"), TEXT("UnlimitedEnergy "), TEXT("UnlimitedEnergy "), true, true},
	{TEXT("addblockis"), TEXT("BlockIS "), TEXT("BlockISForXH "), true, true},
	{TEXT("addblockpopups"), TEXT("BlockPopups "), TEXT("BlockPopups "), true, true},
};

const UPG2ControllerDeeplinks::FRewardVerb* UPG2ControllerDeeplinks::FindRewardVerb(const FString& Verb)
{
	return FindRow(RewardVerbs, &FRewardVerb::Verb, Verb);
}

UPG2PlayerProfile& UPG2ControllerDeeplinks::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

FString UPG2ControllerDeeplinks::GetRewardDescription(const FString& Command)
{
	FString Verb, Argument;
	SplitCommand(Command, Verb, Argument);
	const FRewardVerb* Reward = FindRewardVerb(Verb);
	return Reward ? Reward->Label + Argument : FString();
}

FString UPG2ControllerDeeplinks::GetRewardText(const FString& Command)
{
	TArray<FString> Parts;
	const FRewardVerb* Verb = Command.ParseIntoArray(Parts, TEXT("-")) >= 2 ? FindRewardVerb(Parts[0]) : nullptr;
	if (!Verb || (Verb->bNumber && !Parts[1].IsNumeric()) || (Verb->Beginning && !Parts[1].StartsWith(Verb->Beginning)))
		return {};
	return Verb->Reward + (Verb->bNumber ? FString::FromInt(FCString::Atoi(*Parts[1])) : Parts[1]);
}

/** An older game doesn't know all things that a link can name. */
static bool IsKnownHere(const FString& Reward)
{
	FString Kind, Thing;
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	return !Items || !Reward.Split(TEXT(" "), &Kind, &Thing) || Kind != TEXT("Item") || Items->FindItem(Thing);
}

TArray<FString> UPG2ControllerDeeplinks::ExtractRewardCommands(TArray<FString>& Pieces)
{
	TArray<FString> Rewards;
	Pieces.RemoveAll(
		[&Rewards](const FString& Piece)
		{
			const FString Trimmed = Piece.TrimStartAndEnd();
			if (GetRewardDescription(Trimmed).IsEmpty())
				return false;
			// What can't be given isn't promised.
			const FString Reward = GetRewardText(Trimmed);
			if (!Reward.IsEmpty() && IsKnownHere(Reward))
				Rewards.Add(Trimmed);
			return true;
		});
	return Rewards;
}

bool UPG2ControllerDeeplinks::IsSignatureValid(const FString& Command) const
{
	const int32 TagPlace = Command.Find(TEXT("#"));
	const FString Tag = Command.RightChop(TagPlace + 1).ToLower();
	FString Salt;
	GConfig->GetString(TEXT("Deeplinks"), TEXT("SignatureSalt"), Salt, GEngineIni);
	// Without the secret, anybody could sign.
	if (TagPlace < 1 || Salt.IsEmpty())
		return false;
	TArray<uint8> Signed;
	for (const TCHAR Char : Command.Left(TagPlace - 1) + Salt)
		Signed.Add(static_cast<uint8>(Char));
	uint8 Digest[FSHA1::DigestSize];
	FSHA1::HashBuffer(Signed.GetData(), Signed.Num(), Digest);
	return Tag.Equals(BytesToHexLower(Digest + TagStart, TagSize));
}

bool UPG2ControllerDeeplinks::ExecuteCommand(
	const FString& Command, bool bSigned, bool bAlwaysPopup, const TArray<FString>& PopupTexts)
{
	if (Command.IsEmpty() || (bSigned && !IsSignatureValid(Command)))
		return false;
	// Anybody could add to what isn't signed.
	const FString Text = bSigned ? Command.Left(Command.Find(TEXT("#")) - 1) : Command;
	TArray<FString> Pieces;
	if (Text.ParseIntoArray(Pieces, TEXT(";")) == 1)
		Text.ParseIntoArray(Pieces, TEXT(","));

	const uint64 LinkId = static_cast<uint64>(FCString::Atoi64(*FindLinkId(Pieces)));
	if (bSigned && LinkId == 0)
		return false;
	if (bSigned && GetProfile().IsDeeplinkIdUsed(LinkId))
		return true;

	if (Pieces.Contains(AllOrNothingMarker))
	{
		for (FString& Piece : Pieces)
		{
			Piece.TrimStartAndEndInline();
			if (!ExecuteSingleCommand(Piece, true, CommandSource))
				return false;
		}
	}
	const TArray<FString> Rewards = bSigned || bAlwaysPopup ? ExtractRewardCommands(Pieces) : TArray<FString>();
	for (const FString& Piece : Pieces)
	{
		if (ExecuteSingleCommand(Piece, true, CommandSource))
			ExecuteSingleCommand(Piece, false, CommandSource);
	}
	// The link is used up in the same save in which its gift falls due.
	if (bSigned)
	{
		GetProfile().MarkDeeplinkIdUsed(LinkId);
		GetProfile().Save();
	}
	if (!Rewards.IsEmpty())
		ShowRewardPopup(Rewards, Command, PopupTexts);
	return true;
}

bool UPG2ControllerDeeplinks::ExecuteSingleCommand(const FString& Command, bool bDryRun, const FString& Source)
{
	TArray<FString> Parts;
	Command.ParseIntoArray(Parts, TEXT("-"));
	if (Parts.Num() < 2)
		return Parts.IsEmpty() || Parts[0] != TEXT("resetinterstitials") || SetInterstitials(FString(), bDryRun);

	const FString& Verb = Parts[0];
	const FString& Argument = Parts[1];
	if (Verb == TEXT("goto") || Verb == TEXT("show"))
		return Navigate(Argument, bDryRun, Source);
	if (Verb == TEXT("web"))
	{
		// Addresses may have a "-" of their own.
		if (!bDryRun)
			FPlatformProcess::LaunchURL(*Command.RightChop(Command.Find(TEXT("-")) + 1));
		return true;
	}
	if (Verb == TEXT("setinterstitials"))
		return SetInterstitials(Argument, bDryRun);
	const FRewardVerb* RewardVerb = FindRewardVerb(Verb);
	const FString Reward = GetRewardText(Command);
	return Reward.IsEmpty() ? !RewardVerb || RewardVerb->bMayLackNumber : GiveReward(Reward, bDryRun);
}

bool UPG2ControllerDeeplinks::GiveReward(const FString& Reward, bool bDryRun)
{
	UPG2PlayerProfileManager* Purse = GameInstance->GetPlayerProfileManager();
	if (!Purse || bDryRun)
		return Purse != nullptr;
	return PG2StoreUtils::GrantReward(*Purse, Reward, IsTicket(Reward) ? TicketSource : CommandSource);
}

bool UPG2ControllerDeeplinks::SetInterstitials(const FString& Text, bool bDryRun)
{
	if (bDryRun)
		return true;
	GetProfile().SetInterstitialOverride(Text);
	GetProfile().Save();
	GameInstance->GetControllerAds()->ReadAdsConfig();
	return true;
}

bool UPG2ControllerDeeplinks::IsItemOwned(const FString& ItemUID) const
{
	const FCustomizable* Item = GameInstance->GetControllerItems()->FindItem(ItemUID);
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	return Item && Fighter && Fighter->HasItem(Item->Category, ItemUID);
}

void UPG2ControllerDeeplinks::ShowRewardPopup(
	const TArray<FString>& Rewards, const FString& Command, const TArray<FString>& PopupTexts)
{
	TArray<FString> Texts, Tickets;
	for (const FString& Reward : Rewards)
		(IsTicket(GetRewardText(Reward)) ? Tickets : Texts).Add(GetRewardText(Reward));
	DueGifts::Add(GetProfile(), DueName, Texts);
	DueGifts::Add(GetProfile(), DueTicketsName, Tickets);
	auto* Popup = UPG2PopupWidget::Make<UPG2PopupDeeplinkRewardWidget>(
		GameInstance->GetMenuHUD(), GameInstance->GetControllerWidgets()->PopupDeeplinkRewardWidgetClass);
	if (!Popup)
		return;
	Popup->Setup(Rewards, Command, PopupTexts);
	Popup->Present();
}

void UPG2ControllerDeeplinks::TakeRewards()
{
	UPG2PlayerProfileManager* Purse = GameInstance->GetPlayerProfileManager();
	if (!Purse)
		return;
	DueGifts::Give(*Purse, DueName, CommandSource);
	DueGifts::Give(*Purse, DueTicketsName, TicketSource);
}
