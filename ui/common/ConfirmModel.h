#pragma once

/// What the confirm button of the confirm page shows: its plain word, or a price in gems.
enum class ConfirmModel { None, Gem };
