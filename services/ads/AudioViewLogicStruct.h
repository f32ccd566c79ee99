#pragma once

enum class AudioViewLogicType { challengeCoin, challengeRefreshMap, challengeRefreshBuff, goldDungeonTicket };

/// What an ad was watched for, as far as achievements ask for it.
struct AudioViewLogicStruct {
    AudioViewLogicType audioViewLogicType = AudioViewLogicType::challengeCoin;
};
