#pragma once

#include "Core/CoreTypes.h"

/** Two keys that belong together. Nothing outside the tests uses them. */
namespace KeyPair
{
inline const TCHAR* const Public =
	TEXT("MIGfMA0GCSqGSIb3DQEBAQUAA4GNADCBiQKBgQC4F4VFVjE3/6kVf8vZAvIaeL2u8x4wZlYXRzC2PhT94MfOLVigoLMq9qcVoLsDvUgO")
		TEXT("GJ2+mS5xLIF0ufmjhkgCQdOGQwf8eImE4Hht6qu2hRHRKk3oJFMlxIjlRNcCtSFKNsM1JJGY9MPd/PRYVQ3XbAwz4UJvJZAaOUwANP4q")
			TEXT("twIDAQAB");
inline const TCHAR* const Private = TEXT(
	"MIICXAIBAAKBgQC4F4VFVjE3/6kVf8vZAvIaeL2u8x4wZlYXRzC2PhT94MfOLVigoLMq9qcVoLsDvUgOGJ2+mS5xLIF0ufmjhkgCQdOG")
	TEXT("Qwf8eImE4Hht6qu2hRHRKk3oJFMlxIjlRNcCtSFKNsM1JJGY9MPd/PRYVQ3XbAwz4UJvJZAaOUwANP4qtwIDAQABAoGAYqpQhmH0zTOc")
		TEXT("NuagpbXbdm6iE0NAOeaPW7iPFg3eCFfSHuHU73pRrMQ3tvLHaPCozs1Itl+5MXUOCTan4onUy2AlQk505KOPiRq8PrbdigQvLKtPm6vb")
			TEXT("6EZ7QzZQ7+tj4CMSQY9Gf00XfCjDI/"
				 "CMjE8rYLC1xzbDk7LatQ8GgmkCQQDdq3MjS4YAdlzFrYTqjtnnLwsAVZy6swa13L8yvftKSRgC")
				TEXT("5/"
					 "nRH1BAz2xRfGqX6oMMRCbbqAonossSIFPz+iQ1AkEA1Jo4VwJE3KMNF6f3jAfk8wEFexQxtBmWH2q9JQ2t7+"
					 "LGWfEiuWbDrGQmOE/U") TEXT("stnI6lkaTsf0NaAYEpBRKPXYuwJABlTvZQKzQTAgVkUulsSd1MyzM78+StbySh+"
												"UFo72rpiH5w1ZRW/viuph3bIAGXbJZ4BK29tg7uDn")
					TEXT("jA0AWOe8QQJAbYirQEC+A8LJywdR5cZncb9z+"
						 "G52ESkhjDwtCPscQzxeHxa6YjUM2TOb8WVH24GTHxIbGL2yFzLNVDsgZW8MYwJBANYD")
						TEXT("Mx78pVvz1r3Jqp12MlmWZ6twdNbegd6Yoid+/a1aXNeB4sQfmqEK3LRw7iHLGK5eEoL1KdQXzcsh8m8PLvY=");
}
