#include "OnlineGraphRequestExtendedFacebook.h"

#include "Core/Http/HttpModule.h"
#include "Core/Json/JsonSerializer.h"
#include "ExtendedFacebookSettings.h"
#include "Object/StrongObjectPtr.h"
#include "Online/SocialNetwork.h"

namespace
{
constexpr int32 LeastSuccess = 200, LastSuccess = 206;

/** In this order. */
constexpr const TCHAR* Encoded[][2] = {{TEXT("("), TEXT("%28")}, {TEXT(")"), TEXT("%29")}, {TEXT(" "), TEXT("%20")},
	{TEXT("!"), TEXT("%21")}, {TEXT("#"), TEXT("%23")}, {TEXT("\""), TEXT("%22")}, {TEXT("*"), TEXT("%2A")},
	{TEXT("+"), TEXT("%2B")}, {TEXT(","), TEXT("%2C")}, {TEXT("'"), TEXT("%27")}, {TEXT("@"), TEXT("%40")},
	{TEXT(":"), TEXT("%3A")}, {TEXT(";"), TEXT("%3B")}, {TEXT("$"), TEXT("%24")}, {TEXT("_"), TEXT("%5F")},
	{TEXT("["), TEXT("%5B")}, {TEXT("]"), TEXT("%5D")}, {TEXT("{"), TEXT("%7B")}, {TEXT("}"), TEXT("%7D")}};

/** So that a text can't bring parameters of its own. */
FString EncodeSeparators(const FString& Text)
{
	return Text.Replace(TEXT("%"), TEXT("%25"))
		.Replace(TEXT("&"), TEXT("%26"))
		.Replace(TEXT("="), TEXT("%3D"))
		.Replace(TEXT("?"), TEXT("%3F"));
}

void Append(TArray<uint8>& Bytes, const FString& Text)
{
	const std::string Utf8 = Text.ToUtf8();
	Bytes.Append(TArray<uint8>(reinterpret_cast<const uint8*>(Utf8.data()), static_cast<int32>(Utf8.size())));
}
}

const FString& UOnlineGraphRequestExtendedFacebook::GetAddress()
{
	return GetDefault<UOnlineSubsystemExtendedFacebookSettings>()->GraphAddress;
}

FString UOnlineGraphRequestExtendedFacebook::UrlEncode(FString Text)
{
	for (const auto& [Char, Code] : Encoded)
		Text.ReplaceInline(Char, Code);
	return Text;
}

void UOnlineGraphRequestExtendedFacebook::SendRequest(const FString& Path, const TMap<FString, FString>& Parameters,
	bool bPost, const TSharedPtr<FPicture>& Image)
{
	FString Query;
	for (const auto& [Key, Value] : Parameters)
	{
		if (!Key.IsEmpty() && !Value.IsEmpty())
			Query += (Query.IsEmpty() ? TEXT("?") : TEXT("&")) + Key + TEXT("=") + Value;
	}
	FString Scheme, Host;
	GetAddress().Split(TEXT("://"), &Scheme, &Host);

	const FHttpRequestPtr Request = FHttpModule::Get().CreateRequest();
	Request->SetURL(GetAddress() + Path + UrlEncode(Query));
	Request->SetVerb(bPost ? TEXT("POST") : TEXT("GET"));
	Request->SetHeader(TEXT("User-Agent"), TEXT("X-UnrealEngine-Agent"));
	Request->SetHeader(TEXT("Host"), Host.Replace(TEXT("/"), TEXT("")));
	if (Image)
	{
		const FString Boundary = FString::ChrN(27, '-') + TEXT("extendedfacebook");
		Request->SetHeader(TEXT("Content-Type"), TEXT("multipart/form-data; boundary=") + Boundary);
		Request->SetContent(MakeForm(*Image, Boundary));
	}
	else
		Request->SetHeader(TEXT("Content-Type"), TEXT("application/x-www-form-urlencoded"));
	Request->OnProcessRequestComplete().BindLambda(
		[Self = TStrongObjectPtr<UOnlineGraphRequestExtendedFacebook>(this)](
			const FHttpRequestPtr&, const FHttpResponsePtr& Response, bool bAnswered)
		{
			TSharedPtr<FJsonObject> Answer;
			if (Response)
				FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Response->GetContentAsString()), Answer);
			if (!Answer)
				Answer = MakeShared<FJsonObject>();
			const int32 Code = Response ? Response->GetResponseCode() : 0;
			Self->CompletionDelegate.ExecuteIfBound(
				*Answer, bAnswered && Code >= LeastSuccess && Code <= LastSuccess);
		});
	Request->ProcessRequest();
}

TArray<uint8> UOnlineGraphRequestExtendedFacebook::MakeForm(const FPicture& Image, const FString& Boundary)
{
	constexpr int32 MostNumber = 10000;
	TArray<uint8> Form;
	Append(Form, TEXT("--") + Boundary + TEXT("\r\n"));
	Append(Form,
		FString::Printf(TEXT("Content-Disposition: form-data; name=\"source\"; filename=\"%d\"\r\n"),
			FMath::RandRange(0, MostNumber)));
	Append(Form, TEXT("Content-Type: image/jpeg\r\n\r\n"));
	Form.Append(Image.ToJpeg());
	Append(Form, TEXT("\r\n--") + Boundary + TEXT("--\r\n"));
	return Form;
}

void UOnlineGraphRequestExtendedFacebook::Ask(
	const FString& Path, const TMap<FString, FString>& Parameters, const FOnGraphAnswer& OnAnswer)
{
	Send(Path, Parameters, false, OnAnswer, nullptr);
}

void UOnlineGraphRequestExtendedFacebook::Post(const FString& Path, const TMap<FString, FString>& Parameters,
	const FOnGraphAnswer& OnAnswer, const TSharedPtr<FPicture>& Image)
{
	Send(Path, Parameters, true, OnAnswer, Image);
}

void UOnlineGraphRequestExtendedFacebook::Send(const FString& Path, const TMap<FString, FString>& Parameters,
	bool bPost, const FOnGraphAnswer& OnAnswer, const TSharedPtr<FPicture>& Image)
{
	const ISocialNetwork* Network = ISocialNetwork::Get();
	const FSocialToken* Token = Network ? Network->GetAccessToken() : nullptr;
	TMap<FString, FString> Safe;
	for (const auto& [Key, Value] : Parameters)
		Safe.Add(Key, EncodeSeparators(Value));
	if (Token)
		Safe.Add(TEXT("access_token"), EncodeSeparators(Token->Text));
	UOnlineGraphRequestExtendedFacebook* Request = NewObject<UOnlineGraphRequestExtendedFacebook>();
	Request->CompletionDelegate = OnAnswer;
	Request->SendRequest(Path, Safe, bPost, Image);
}
