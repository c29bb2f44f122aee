#pragma once

#include "Menu/PG2NewsBarConfiguration.h"
#include "PG2NewsBarContentInterface.generated.h"

UINTERFACE()
class UPG2NewsBarContentInterface : public UInterface
{
	GENERATED_BODY()
};

/** What the news bar's window can hold. */
class IPG2NewsBarContentInterface
{
	GENERATED_BODY()

public:
	virtual void SetUp(const FNewsBarConfiguration& NewsBarConfiguration) = 0;
};
