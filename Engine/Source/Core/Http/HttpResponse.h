#pragma once

#include "Core/Map.h"
#include "Core/SharedPointer.h"
#include "Core/String.h"

/** What a server answered, whatever its code. */
class IHttpResponse
{
public:
	int32 GetResponseCode() const { return Code; }
	const TArray<uint8>& GetContent() const { return Content; }
	/** From UTF-8. */
	FString GetContentAsString() const;
	int32 GetContentLength() const { return Content.Num(); }
	FString GetContentType() const { return GetHeader(TEXT("Content-Type")); }
	/** Empty when there is none. */
	FString GetHeader(const FString& Name) const { return Headers.FindRef(Name); }
	/** "Name: Value" each. */
	TArray<FString> GetAllHeaders() const;
	/** Where it came from in the end. */
	const FString& GetURL() const { return Url; }

	int32 Code = 0;
	TArray<uint8> Content;
	TMap<FString, FString> Headers;
	FString Url;
};

using FHttpResponsePtr = TSharedPtr<IHttpResponse>;
