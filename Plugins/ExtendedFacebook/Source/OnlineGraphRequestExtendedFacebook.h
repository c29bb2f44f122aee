#pragma once

#include "Core/Json/JsonObject.h"
#include "Object/DelegateMacros.h"
#include "Object/Object.h"
#include "Platform/Picture.h"
#include "OnlineGraphRequestExtendedFacebook.generated.h"

/** The answer is an empty object when there is none. */
DECLARE_DELEGATE_TwoParams(FOnGraphAnswer, const FJsonObject& Answer, bool bSuccess);

/** One question to the network's web address, or one thing that it shall keep. */
UCLASS()
class UOnlineGraphRequestExtendedFacebook : public UObject
{
	GENERATED_BODY()

public:
	/** On a later frame, once. */
	FOnGraphAnswer CompletionDelegate;

	/** Without a picture, all that is sent stands in the address. The object lives until the answer comes. */
	void SendRequest(const FString& Path, const TMap<FString, FString>& Parameters, bool bPost,
		const TSharedPtr<FPicture>& Image = nullptr);

	/** Leaves alone what parts an address: "%", "&", "=", "/" and "?". */
	static FString UrlEncode(FString Text);
	/** With "/" at its end. */
	static const FString& GetAddress();
	static FString GetPictureAddress(const FString& UserId) { return GetAddress() + UserId + TEXT("/picture"); }

	/** For the player who is logged in. Values may hold any text. */
	static void Ask(const FString& Path, const TMap<FString, FString>& Parameters, const FOnGraphAnswer& OnAnswer);
	static void Post(const FString& Path, const TMap<FString, FString>& Parameters, const FOnGraphAnswer& OnAnswer,
		const TSharedPtr<FPicture>& Image = nullptr);

private:
	static void Send(const FString& Path, const TMap<FString, FString>& Parameters, bool bPost,
		const FOnGraphAnswer& OnAnswer, const TSharedPtr<FPicture>& Image);
	static TArray<uint8> MakeForm(const FPicture& Image, const FString& Boundary);
};
