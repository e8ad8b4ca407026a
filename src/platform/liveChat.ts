/** The chat with the retailer's customer assistance. */
export interface LiveChat {
  readonly KEYBOARD_TYPE_EMAIL_ADDRESS: number;
  readonly AUTOCORRECTION_TYPE_NO: number;
  initialize(desk: ChatDesk, colors: ChatColors): Promise<void>;
  /** The form that opens the chat: the shopper sees those fields that aren't hidden. */
  clearPrechatFields(): void;
  addPrechatField(field: PrechatField): void;
  /** The records under which the CRM files the conversation. */
  clearPrechatEntities(): void;
  addPrechatEntity(entity: PrechatEntity): void;
  /** Whether an agent is free. */
  determineAvailability(): Promise<boolean>;
  /** Ends when the chat is on the screen. */
  openLiveAgentChat(): Promise<void>;
}

/** Who answers. */
export interface ChatDesk {
  liveAgentPod: string;
  orgId: string;
  deploymentId: string;
  buttonId: string;
}

export interface ChatColors {
  brandPrimary: string;
  brandSecondary: string;
}

export interface PrechatField {
  type: 'hidden' | 'text' | 'picker';
  label: string;
  value: string;
  required: boolean;
  keyboardType?: number;
  autocorrectionType?: number;
  /** What a picker offers. */
  values?: { label: string; value: string }[];
}

export interface PrechatEntity {
  name: string;
  linkToEntityName?: string;
  linkToEntityField?: string;
  saveToTranscript: string;
  showOnCreate: boolean;
  fieldMap: {
    /** The name in the CRM. */
    fieldName: string;
    /** That of the form's field. */
    label: string;
    isExactMatch: boolean;
    doCreate: boolean;
    doFind: boolean;
  }[];
}
