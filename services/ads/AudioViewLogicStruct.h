#pragma once

enum class AudioViewLogicType { challengeCoin, challengeRefreshMap, challengeRefreshBuff, goldDungeonTicket };

/// What an ad was watched for, where achievements care.
struct AudioViewLogicStruct {
    AudioViewLogicType audioViewLogicType = AudioViewLogicType::challengeCoin;
};
