namespace Tests;

/// <summary>After a mishap the game has begun anew or says that it cannot go on: what the player was doing ends here.</summary>
sealed class Interruption : Exception;
