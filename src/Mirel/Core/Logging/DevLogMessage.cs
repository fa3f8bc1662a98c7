/*
 * Carries no data; IDevLogSource returns lists of it.
 */
namespace Kernova.Logger;

public sealed class DevLogMessage;
