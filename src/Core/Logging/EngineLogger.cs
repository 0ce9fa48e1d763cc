/*
 * Closes the generic Logger over itself, giving it separate static state.
 */
namespace Quillfen.Stratum.Logging;

public class EngineLogger : Logger<EngineLogger>;
