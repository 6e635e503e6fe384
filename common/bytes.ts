// Byte arrays as they cross the bridge.

/** Bytes that arrived over the bridge: always with memory of their own, so other views may be laid over `buffer`. */
export type Bytes = Uint8Array<ArrayBuffer>;

/** Whatever holds bytes in the page. */
export type AnyBytes = ArrayBuffer | ArrayBufferView;
